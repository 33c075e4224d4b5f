import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { PopUp } from '../../../core/pop-ups.service';
import { PageHeaderComponent } from './page-header.component';

it.each([['a panel', true, [1, 0]], ['a page', false, [0, 1]]])('leads back from %s', (_what, panel, calls) => {
  const [close, back] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: { back } }, ...(panel ? [{ provide: PopUp, useValue: { close } }] : [])] });
  TestBed.createComponent(PageHeaderComponent).componentInstance['leave']();
  expect([close.mock.calls.length, back.mock.calls.length]).toEqual(calls);
});
