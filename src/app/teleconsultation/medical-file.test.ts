import { MedicalTexts } from './medical-file';

it.each([
  ['the other side wrote elsewhere', 'ALLERGIE', 'Contrôle', 'Fièvre', ['ALLERGIE', 'Fièvre']],
  ['both wrote here', 'ALLERGIE', 'Toux', 'Fièvre', ['ALLERGIE', 'Toux\nFièvre']],
  ['his own text had arrived, but its answer was lost', '', 'Fièvre', 'Fièvre, toux', ['', 'Fièvre, toux']],
  ['he took his words back', '', 'Toux', 'Contrôle', ['', 'Toux']],
])('%s: nothing that was written is lost', (_, antecedents, raison, typed, [first, second]) => {
  const texts = new MedicalTexts();
  texts.renew({ antecedents: 'null', raison: 'Contrôle' });
  texts.type('raison', typed!);
  texts.renew({ antecedents, raison });
  expect(texts.fields()).toEqual({ antecedents: first, raison: second, remarques: '' });
});

it('who shortens what he has saved finds it shorter, and not both', () => {
  const texts = new MedicalTexts();
  texts.type('raison', 'Fièvre depuis hier');
  texts.saved(texts.fields());
  texts.type('raison', 'Fièvre');
  texts.renew({ raison: 'Fièvre depuis hier' });
  expect(texts.fields().raison).toBe('Fièvre');
});
