/*
 * Draws a menu row for each of four platform pages and opens the tapped one through the page
 * browser.
 */
import { Component, inject } from '@angular/core';
import { documentTextOutline, libraryOutline, peopleOutline, shieldCheckmarkOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { charterPage, communityPage, cookiesPage, dataPage } from '../../core/platform-pages';
import { PageBrowser } from '../../device/page-browser';
import { MenuRowComponent } from '../../ui/menu-row/menu-row.component';

/** The platform's rules, on its own site. */
@Component({
  selector: 'app-legal-texts',
  imports: [MenuRowComponent],
  template: `@for (page of legal; track page.url) { <button app-menu-row [sign]="page.icon" (click)="pages.open(page.url)">{{ texts()[page.title] }}</button> }`,
})
export class LegalTextsComponent {
  protected readonly pages = inject(PageBrowser);
  protected readonly texts = texts('user-profil');
  /**
   * `as const` keeps each title a literal type, so the compiler can check it as a key of the
   * texts. The template tracks the rows by `url`, so two entries must not share an address.
   */
  protected readonly legal = [
    { title: 'Conditions', url: charterPage, icon: shieldCheckmarkOutline },
    { title: 'Politique', url: dataPage, icon: documentTextOutline },
    { title: 'cookies', url: cookiesPage, icon: libraryOutline },
    { title: 'Standards', url: communityPage, icon: peopleOutline },
  ] as const;
}
