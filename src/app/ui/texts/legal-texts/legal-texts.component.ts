/*
 * Lists four pages of rules as menu rows, each of which opens its address through PageBrowser. The
 * addresses and icons are fixed here, while the labels come from the parent.
 */
import { Component, inject, input } from '@angular/core';
import { documentTextOutline, libraryOutline, peopleOutline, shieldCheckmarkOutline } from 'ionicons/icons';
import { charterPage, communityPage, cookiesPage, dataPage } from '../../../core/platform-pages';
import { PageBrowser } from '../../../device/page-browser';
import { MenuRowComponent } from '../../lists/menu-row/menu-row.component';

/** The platform's rules, on its own site. */
@Component({
  selector: 'app-legal-texts',
  imports: [MenuRowComponent],
  template: `@for (page of legal; track page.url) {
    <button app-menu-row [sign]="page.icon" (click)="pages.open(page.url)">{{ titles()[$index] }}</button>
  }`,
})
export class LegalTextsComponent {
  protected readonly pages = inject(PageBrowser);
  /** Terms of service, data, cookies, community. */
  readonly titles = input.required<readonly [string, string, string, string]>();
  /**
   * The template finds a row's label by its position, so this order has to match that of titles:
   * swapping two entries here alone would put the cookies label on another page. The addresses
   * also serve as track keys and should stay distinct.
   */
  protected readonly legal = [
    { url: charterPage, icon: shieldCheckmarkOutline },
    { url: dataPage, icon: documentTextOutline },
    { url: cookiesPage, icon: libraryOutline },
    { url: communityPage, icon: peopleOutline },
  ];
}
