/*
 * Runs HomeContent against a TestApp whose requests are answered by hand. refresh() is started
 * without awaiting it, because it only ends once both its reads are answered; settled() lets it
 * get as far as its next request, and flush() gives the answer that carries it on. The signals are
 * read after a last settled().
 */
import { TestBed } from '@angular/core/testing';
import { formOf, settled, TestApp } from '../../../testing/test-app';
import { DeviceStore } from '../../device/store';
import { HomeContent } from './home-content';

describe('HomeContent', () => {
  let app: TestApp;
  let content: HomeContent;

  beforeEach(() => {
    app = new TestApp([], [HomeContent]);
    content = TestBed.inject(HomeContent);
  });

  // The speciality has to be stored before refresh(), which reads it once at its start and sends
  // it with both reads.
  it('shows the newest articles when the speciality searched last has none', async () => {
    await TestBed.inject(DeviceStore).set('speciality', { id: '13', name: 'Cardiologue', name_ar: '' });
    void content.refresh();
    await settled();
    const [special] = app.requests('magazine/');
    expect(formOf(special!)['speciality']).toBe('13');
    expect(formOf(app.requests('publishing/')[0]!)['speciality']).toBe('13');
    special!.flush([]);
    await settled();
    // The empty list for 13 has set off a second read, with page 0 in place of the speciality.
    const [newest] = app.requests('magazine/');
    expect(formOf(newest!)['page']).toBe('0');
    newest!.flush([{ id_mag: '120', category: '3', lang: 'ar' }]);
    await settled();
    expect(content.magazines()).toEqual([expect.objectContaining({ id_mag: '120', img: expect.stringMatching(/\/120\.jpg$/) })]);
  });

  it('keeps each block as it was when its request fails or answers no list', async () => {
    // The rounds share one HomeContent, so their order matters: the first fills both blocks with
    // one entry, and the two bad answers after it must leave that 1 standing.
    for (const [magazine, publishing] of [
      [[{ id_mag: '1' }], [{ id: '2', doctor: {} }]],
      [{ response: 'none' }, { response: 'none' }],
      [null, null],
    ]) {
      void content.refresh();
      await settled();
      app.requests('magazine/')[0]!.flush(magazine!);
      app.requests('publishing/')[0]!.flush(publishing!);
      await settled();
      expect({ articles: content.magazines()?.length, questions: content.questions()?.length }).toEqual({ articles: 1, questions: 1 });
    }
  });
});
