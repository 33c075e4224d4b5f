import { TestBed } from '@angular/core/testing';
import table from '../../../assets/data/Class-Sous-Class.json';
import { Medicines } from '../medicines.service';
import { TestApp } from '../../../testing/test-app';
import { ClassChoice, FilterMoreMedComponent } from './filter-more-med.component';

const reply = {
  classes: [{ id_class: '7', title: 'INFECTIOLOGIE' }, { id_class: '8', title: 'NEUROLOGIE  - PSYCHATRIE' }, { id_class: '9', title: 'HOMEOPATHIE' }],
  sousclasses: [{ Sous_Classe: 'Pénicillines' }, 'Neuroleptiques', null],
};

async function open(inputs: { classe?: string; labo?: string }) {
  const classes = vi.fn(() => Promise.resolve(reply));
  new TestApp([], [{ provide: Medicines, useValue: { classes } }]);
  TestBed.overrideComponent(FilterMoreMedComponent, { set: { template: '', imports: [] } });
  const fixture = TestBed.createComponent(FilterMoreMedComponent);
  for (const [name, value] of Object.entries({ SousCatg: table, ...inputs })) fixture.componentRef.setInput(name, value);
  const found: ClassChoice[] = [];
  fixture.componentInstance.Chercher.subscribe((choice) => found.push(choice));
  fixture.detectChanges();
  const pane = fixture.componentInstance;
  await vi.waitFor(() => expect(pane['data']()).toBeTruthy());
  return { pane, names: () => pane['names']() };
}

it('offers the sub-classes of the chosen class, letter by letter, and all without one', async () => {
  const { pane, names } = await open({});
  expect(names()).toEqual(['Pénicillines', 'Neuroleptiques']);
  pane['selectClass']('8');
  expect(names()).toContain('Neuroleptiques');
  expect(names()).not.toContain('Anxiolytiques');
  pane['selectClass']('9');
  expect(pane['Filtersousclasses']()).toHaveLength(1);
});

it('begins with the search before, whose sub-class ends with another class', async () => {
  const { pane, names } = await open({ classe: '7', labo: 'Pénicillines' });
  expect([pane['seletedLabo'](), names().includes('Macrolides')]).toEqual(['Pénicillines', true]);
  pane['selectClass']('8');
  expect(pane['seletedLabo']()).toBe('');
});

it('knows 34 classes and 212 sub-classes, none of them twice', () => {
  const names = Object.values(table).flat().map(({ Sous_Classe }) => Sous_Classe);
  expect([Object.keys(table).length, names.length, new Set(names).size]).toEqual([34, 212, 212]);
});
