/*
 * Renders the notice with one doctor and one substitute, and checks its first paragraph: the
 * substitute is named first, the absent doctor second, in French.
 */
import { show } from '../../../testing/screen';
import { SubstituteNoticeComponent } from './substitute-notice.component';

it('says who stands in for whom', async () => {
  const screen = await show(SubstituteNoticeComponent, {
    doctor: { id: '7', name: 'Salma Ben Youssef', speciality: 'Cardiologue' },
    substitute: { name: 'Leila Mrad', start_date: '2024-02-10', end_date: '2024-02-15' },
  });
  expect(screen.texts('p')[0]).toBe('Le docteur Leila Mrad remplace le docteur Salma Ben Youssef');
});
