/*
 * Checks the class and sub-class selects as a user meets them, by choosing options and tapping the
 * button, with the medicines service replaced by a fixed reply. One test covers which sub-classes
 * are offered, the other what a search emits before and after a change of class.
 */
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { Medicines } from '../medicines.service';
import { ClassChoice, FilterMoreMedComponent } from './filter-more-med.component';

/**
 * The sub-classes come as an object, a plain string and null on purpose: the names must be read
 * from the first two and the third left out.
 */
const reply = {
  classes: [
    { id_class: '7', title: 'INFECTIOLOGIE' },
    { id_class: '8', title: 'NEUROLOGIE  - PSYCHATRIE' },
    { id_class: '9', title: 'HOMEOPATHIE' },
  ],
  sousclasses: [{ Sous_Classe: 'Pénicillines' }, 'Neuroleptiques', null],
};
/**
 * The keys repeat the titles above letter by letter, double space included, because the component
 * looks them up by title.
 */
const SousCatg = {
  INFECTIOLOGIE: [{ Sous_Classe: 'Macrolides' }, { Sous_Classe: 'Pénicillines' }],
  'NEUROLOGIE  - PSYCHATRIE': [{ Sous_Classe: 'Hypnotiques' }, { Sous_Classe: 'Neuroleptiques' }],
  HOMEOPATHIE: [{ Sous_Classe: 'Homéopathie' }],
};

/**
 * Subscribes before anything is tapped, since an output doesn't repeat earlier values to a late
 * subscriber.
 */
async function open(inputs: { classe?: string; labo?: string } = {}) {
  new TestApp([], [{ provide: Medicines, useValue: { classes: () => Promise.resolve(reply) } }]);
  const screen = await show(FilterMoreMedComponent, { SousCatg, ...inputs });
  const found: ClassChoice[] = [];
  screen.fixture.componentInstance.Chercher.subscribe((choice) => found.push(choice));
  return {
    chooseClass: (id: string) => screen.choose('Classes', id),
    /** The sub-classes on offer, after "all" and "various"; none without a list. */
    names: () =>
      screen
        .all('ion-select:nth-of-type(2) ion-select-option')
        .slice(2)
        .map(({ textContent }) => textContent),
    search: async () => {
      await screen.tap('Chercher');
      return found.at(-1);
    },
  };
}

it('offers the sub-classes of the chosen class, and those of all without one', async () => {
  const { chooseClass, names } = await open();
  expect(names()).toEqual(['Pénicillines', 'Neuroleptiques']);
  await chooseClass('8');
  expect(names()).toEqual(['Hypnotiques', 'Neuroleptiques']);
  // A single one is no choice.
  await chooseClass('9');
  // HOMEOPATHIE has one sub-class, so the second select isn't drawn and no options are found.
  expect(names()).toEqual([]);
});

it('begins with the search before, whose sub-class ends with another class', async () => {
  const { chooseClass, names, search } = await open({ classe: '7', labo: 'Pénicillines' });
  expect(names()).toContain('Macrolides');
  expect(await search()).toEqual({ class: '7', ss_class: 'Pénicillines' });
  await chooseClass('8');
  expect(await search()).toEqual({ class: '8', ss_class: '' });
});
