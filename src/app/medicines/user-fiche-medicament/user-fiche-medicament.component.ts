/*
 * Draws one medication from the record given as `id`: the price, the lines and the marks are
 * computed from one another and follow it. Once the input is set, `ngOnInit` asks for the
 * medications of the same sub-class and puts them into `medicaments`, which feeds `others`. What
 * the sheet hands back through `popUp` is a `MedicineFilter` for the list behind it.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CountryService } from '../../core/country.service';
import { Favourites } from '../../core/favourites.service';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { PageBrowser } from '../../device/page-browser';
import { SimilarContentComponent } from '../../magazine/similar-content/similar-content.component';
import type { MedicineFilter, PharmaceuticalRecord } from '../../records/pharmaceutical';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { StarButtonComponent } from '../../ui/fields/star-button/star-button.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { MedicineCardComponent } from '../medicine-card/medicine-card.component';
import { Medicines } from '../medicines.service';
import { priceText } from '../prices';
import { linesOf } from './fiche';

/** The sheet of a medication. Its laboratory, class and sub-class close it and narrow the list that it was opened from. */
@Component({
  selector: 'app-user-fiche-medicament',
  imports: [
    FallbackPictureDirective,
    IonContent,
    MedicineCardComponent,
    PagedListComponent,
    PageHeaderComponent,
    SimilarContentComponent,
    StarButtonComponent,
  ],
  templateUrl: './user-fiche-medicament.component.html',
  styleUrl: './user-fiche-medicament.component.css',
})
export class UserFicheMedicamentComponent implements OnInit {
  private readonly countries = inject(CountryService);
  private readonly medicines = inject(Medicines);
  private readonly popUps = inject(PopUps);
  protected readonly favourites = inject(Favourites);
  protected readonly pages = inject(PageBrowser);
  protected readonly panels = inject(Panels);
  readonly popUp = inject<PopUp<MedicineFilter>>(PopUp);

  /** The whole record. */
  readonly id = input.required<PharmaceuticalRecord>();

  protected readonly texts = texts('fiche-medicament');
  private readonly controls = texts('doc-detais');
  protected readonly direction = inject(LanguageService).direction;
  /**
   * Follows the record and the country. No decimals are given, so '64.275' in 'tn' reads '64.275
   * TND'; a record without a price gives an empty string.
   */
  protected readonly price = computed(() => priceText(this.id().Prix_public, this.countries.Country()));
  /**
   * A line keeps its filter only if both its value and the filter hold something: 'Sahel Santé'
   * with `laboid` '3' gives `{ labo: '3' }`, while a class with a null `classid` can't be tapped.
   */
  protected readonly lines = computed(() => linesOf(this.id(), this.price()));
  /** The class and the sub-class also stand under the name. */
  protected readonly marks = computed(() =>
    this.lines().filter(({ name, value }) => value && (name === 'Classe thérapeutique' || name === 'Sous classe')),
  );
  /** The medications of this one's sub-class. */
  protected readonly medicaments = signal<readonly PharmaceuticalRecord[]>([]);
  /**
   * Gets the signal `id` itself, not its value: a required input can't be read yet while the
   * fields are being set up.
   */
  protected readonly others = new DrawnList(this.medicaments, this.id);

  /**
   * The first moment at which `id` can be read. A failed request is swallowed and leaves
   * `medicaments` empty, so the sheet itself still stands.
   */
  ngOnInit(): void {
    const { Sous_Classe: sclass } = this.id();
    // Asked without a sub-class, the server answers with the whole catalogue.
    if (sclass)
      this.medicines.find({ sclass }).then(
        (found) => this.medicaments.set(found),
        () => undefined,
      );
  }

  /**
   * `toggle` answers true when the medication was added and false when it was taken away, so
   * removing one shows no toast.
   */
  protected async setFavoirs(): Promise<void> {
    if (await this.favourites.toggle('medFavoris', this.id())) await this.popUps.toast(this.controls().addFav);
  }

  /** A link in the text would put its page in the place of the app. */
  protected follow(event: Event): void {
    // The tap may land on an element inside the link, such as an `<i>`, so the search climbs from
    // there. A tap on plain text finds no link and is left alone.
    const link = (event.target as Element).closest<HTMLAnchorElement>('[href]');
    if (!link) return;
    event.preventDefault();
    this.pages.open(link.href);
  }
}
