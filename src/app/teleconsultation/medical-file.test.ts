/*
 * Follows a text typed here through a save: 'Fièvre' stays, 'Allergie' from the other side is
 * taken over, 'null' becomes empty.
 */
import { MedicalTexts } from './medical-file';

it('what the other side wrote elsewhere comes along, and "null" is no text', () => {
  const texts = new MedicalTexts();
  texts.renew({ antecedents: 'null', raison: 'Contrôle' });
  texts.type('raison', 'Fièvre');
  expect(texts.toSend({ antecedents: 'Allergie', raison: 'Contrôle', remarques: 'null' })).toEqual({
    antecedents: 'Allergie',
    raison: 'Fièvre',
    remarques: '',
  });
});
