/*
 * Keeps two lists: the contacts that the opener hands in, which are ticked here, and the rows that
 * the user types, held in a reactive form. `contactsFilter` is the searched and sorted view of the
 * first list. It holds the same entry objects, so a tick set in the view is found in the full list
 * too. `valider` joins the ticked entries with the typed rows and closes the pop-up with the
 * result.
 */
import { CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport } from '@angular/cdk/scrolling';
import { Component, computed, inject, input, OnInit, signal, viewChild } from '@angular/core';
import { FormArray, FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { add, call, list, trashOutline, warning } from 'ionicons/icons';
import { LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { DeviceStore } from '../../../device/store';
import { SearchNameDirective } from '../../../ui/fields/search-name.directive';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { ContactEntry, searchContacts, tickedFirst } from './contact-list';

/**
 * A phone number is exactly eight digits: "22123456" passes, "22 123 456" doesn't. `required` is
 * needed beside the pattern, because Angular's pattern check lets an empty value pass. A new empty
 * row is thus invalid until it is filled in.
 */
const typedContact = ({ name, phone }: ContactEntry) =>
  new FormGroup({
    name: new FormControl(name, { nonNullable: true, validators: Validators.required }),
    phone: new FormControl(String(phone), { nonNullable: true, validators: [Validators.required, Validators.pattern(/^\d{8}$/)] }),
  });

/** Lets the user tick people who were met, and type in others; gives back both. */
@Component({
  selector: 'app-contacts',
  imports: [
    CdkFixedSizeVirtualScroll,
    CdkVirtualForOf,
    CdkVirtualScrollViewport,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonInput,
    IonSearchbar,
    IonToolbar,
    ReactiveFormsModule,
    SearchNameDirective,
  ],
  templateUrl: './contacts.component.html',
  styleUrl: './contacts.component.css',
})
export class ContactsComponent implements OnInit {
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  /**
   * Not optional: the component can be created only where a pop-up is provided, and its result
   * goes back through it.
   */
  readonly popUp = inject<PopUp<{ contact: ContactEntry[] }>>(PopUp);
  private readonly viewport = viewChild.required(CdkVirtualScrollViewport);
  private readonly texts = texts('coronavirusQuiz');
  protected readonly controls = texts('controls');

  /** The opener's own list: its entries keep their ticks. */
  readonly contacts = input<ContactEntry[]>([]);

  protected readonly text = computed(() => this.texts().contactPage);
  protected readonly dir = computed(() => (['ar', 'tn'].includes(this.language.langDetect()) ? 'rtl' : 'ltr'));
  /**
   * A list of its own, so that sorting and searching leave the opener's order alone.
   */
  protected readonly contactsFilter = signal<ContactEntry[]>([]);
  protected readonly ContactForm = new FormGroup({ contacts_: new FormArray<ReturnType<typeof typedContact>>([]) });
  protected readonly tour = signal(false);
  protected readonly icons = { add, call, list, trashOutline, warning };

  protected get typed(): FormArray<ReturnType<typeof typedContact>> {
    return this.ContactForm.controls.contacts_;
  }

  ngOnInit(): void {
    this.contactsFilter.set([...this.contacts()]);
    // `== null` catches both null and undefined, the mark of an entry that was typed in; it
    // becomes an editable row again. False means a known contact without a tick and makes no row.
    // Typed rows are given back without `checked`, so they are recognised if the opener passes
    // them in again.
    for (const contact of this.contacts()) if (contact.checked == null) this.typed.push(typedContact(contact));
  }

  ionViewDidEnter(): void {
    // Only now the list knows how much of it is in view.
    this.viewport().checkViewportSize();
    void this.introMethodContact();
  }

  /** Points out the add button, once for good. */
  private async introMethodContact(): Promise<void> {
    // Compared with null and not tested for truth, because the value stored afterwards is false.
    if ((await this.device.get('firstCoronaVirusContact')) !== null) return;
    this.tour.set(true);
    await this.device.set('firstCoronaVirusContact', false);
  }

  /**
   * Searches the full list each time, so deleting letters brings people back. The result has the
   * opener's order until the next tick sorts it.
   */
  protected getItems(text?: string | null): void {
    this.contactsFilter.set(searchContacts(this.contacts(), text ?? ''));
  }

  /**
   * Changes the opener's entry itself, which a signal wouldn't notice. `tickedFirst` returns a new
   * list, and that makes the view follow.
   */
  protected RadioChange(contact: ContactEntry, checked: boolean): void {
    contact.checked = checked;
    this.contactsFilter.update(tickedFirst);
  }

  /**
   * A new row is added when all the present ones are valid, so unfinished rows don't pile up. With
   * no rows `every` is true, and the first can be added. Asking for a row also ends the hint at
   * the button.
   */
  protected addItem(): void {
    this.tour.set(false);
    if (this.typed.controls.every(({ valid }) => valid)) this.typed.push(typedContact({ name: '', phone: '' }));
  }

  protected deleteRow(index: number): void {
    this.typed.removeAt(index);
  }

  /**
   * True when a person in view is ticked or when there are typed rows and all are valid. The
   * length is checked because an empty form is valid as well and would count as a choice.
   */
  protected getContactStat(): boolean {
    return this.contactsFilter().some(({ checked }) => checked) || (this.typed.length > 0 && this.ContactForm.valid);
  }

  /** Ticked people that the search hides count too. */
  protected valider(): void {
    void this.popUp.close({ contact: [...this.contacts().filter(({ checked }) => checked), ...this.typed.getRawValue()] });
  }
}
