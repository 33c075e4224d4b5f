import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../../../testing/test-app';
import { type ChatSide, SocketChatComponent } from './socket-chat.component';

it('sends each file once it is stored, and keeps one that was not', async () => {
  const app = new TestApp();
  const fixture = TestBed.createComponent(SocketChatComponent);
  const emit = vi.fn();
  const side: ChatSide = {
    me: 'dr4', partner: 'pt7', socket: { emit, on: () => () => undefined }, notices: { call: '', prescription: '', record: '' }, login: () => Promise.resolve('31'),
  };
  fixture.componentRef.setInput('side', side);
  await fixture.whenStable();
  const screen = fixture.componentInstance;
  const [good, bad] = ['good.pdf', 'bad.pdf'].map((name) => ({ view: '', file: new File(['a'], name) }));
  screen['files'].list.set([bad!, good!]);
  screen['send']();
  screen['send']();
  await settled();
  const [first, second, ...more] = app.requests('uploadfile/');
  expect(more).toEqual([]);
  first!.flush('', { status: 500, statusText: 'broken' });
  second!.flush(['stored.pdf']);
  await settled();
  expect(emit.mock.calls).toEqual([['send_msg', { user: 'pt7', from: 'dr4', msg: expect.stringMatching(/\/telemed_chat\/stored\.pdf$/) }]]);
  expect(screen['files'].list()).toEqual([bad]);
});
