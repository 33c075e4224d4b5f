/*
 * Runs a search and then a choice of category on the same list, and checks the fields that each
 * request sends.
 */
import { TestBed } from '@angular/core/testing';
import { formOf, settled, TestApp } from '../../../testing/test-app';
import { PublicQuestions } from './public-questions';

it('ends a search with a category, and looks through all of them in the next', async () => {
  const app = new TestApp();
  const questions = TestBed.runInInjectionContext(() => new PublicQuestions());
  // The step is passed in already started and awaited only after the flush, since it can't end
  // before its request is answered.
  const asked = async (step: Promise<void>) => {
    await settled();
    const [request] = app.requests('PatientQuestions/');
    request!.flush([]);
    await step;
    const { keyword, category, page } = formOf(request!);
    return [keyword, category, page];
  };
  expect(await asked(questions.search('coeur'))).toEqual(['coeur', undefined, undefined]);
  // The keyword is gone and paging begins; form values arrive as texts, hence '0'.
  expect(await asked(questions.setCat('3'))).toEqual([undefined, '3', '0']);
  expect(questions.keyword()).toBe('');
});
