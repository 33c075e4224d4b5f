import { TestBed } from '@angular/core/testing';
import { patient, settled, TestApp } from '../../../testing/test-app';
import { ChipContent } from './chip-content.service';

it('knows a PDF that another phone has sent as a picture', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const found = TestBed.inject(ChipContent).documents({ id_inbox: '5' });
  await settled();
  app
    .requests('inbox/')[0]!
    .flush([['data:image/*;charset=utf-8;base64,JVBERi0xLjQ=', 'data:;base64,/9j/4AAQ', 'https://vantu.example/uploads/a.pdf']]);
  expect(await found).toEqual([
    'data:application/pdf;base64,JVBERi0xLjQ=',
    'data:image/jpeg;base64,/9j/4AAQ',
    'https://vantu.example/uploads/a.pdf',
  ]);
});
