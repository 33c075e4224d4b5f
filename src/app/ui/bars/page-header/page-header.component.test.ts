import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { PopUp } from '../../../core/pop-ups.service';
import { show } from '../../../../testing/screen';
import { PageHeaderComponent } from './page-header.component';

it.each([['a panel', true, { closed: 1, wentBack: 0 }], ['a page', false, { closed: 0, wentBack: 1 }]])('leads back from %s', async (_what, panel, calls) => {
  const [close, back] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: { back } }, ...(panel ? [{ provide: PopUp, useValue: { close } }] : [])] });
  await (await show(PageHeaderComponent)).tap('Retour');
  expect({ closed: close.mock.calls.length, wentBack: back.mock.calls.length }).toEqual(calls);
});
