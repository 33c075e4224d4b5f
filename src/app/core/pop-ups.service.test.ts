import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { PopUps } from './pop-ups.service';

@Component({ template: '' })
class Panel {}

it('opens one panel for a double tap, and another one later', async () => {
  const create = vi.fn(() => Promise.resolve({ onDidDismiss: () => Promise.resolve({ data: 'chosen' }), present: () => Promise.resolve(), dismiss: vi.fn() }));
  const unused = [PopoverController, ToastController].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { create } }, ...unused] });
  const popUps = TestBed.inject(PopUps);
  const open = () => popUps.modal(() => Promise.resolve(Panel));
  const taps = await Promise.all([open(), open()]);
  expect([create.mock.calls.length, await taps[0].closed, await taps[1].closed]).toEqual([1, 'chosen', undefined]);
  await open();
  expect(create).toHaveBeenCalledTimes(2);
});
