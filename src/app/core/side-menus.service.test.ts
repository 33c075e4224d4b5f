/*
 * Checks that a menu asked for before it exists moves once it is drawn, unless a page change has
 * come between. SideMenus keeps the wish, and the directive acts on it when LateComponent shows
 * its `ion-menu`.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { settled } from '../../testing/test-app';
import { SideMenuDirective, SideMenus } from './side-menus.service';

/**
 * Gives the directive an element to sit on, without Ionic's own menu.
 */
@Component({ selector: 'ion-menu', template: '' })
class MenuComponent {}

@Component({
  selector: 'app-late',
  imports: [MenuComponent, SideMenuDirective],
  template: `@if (there()) {
    <ion-menu menuId="principal" />
  }`,
})
class LateComponent {
  readonly there = signal(false);
}

it.each([
  ['opens once, however often it was tapped', false, 1],
  ['does not open over another screen', true, 0],
])('a menu that comes after the tap %s', async (_, left, opened) => {
  const toggle = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: MenuController, useValue: { enable: () => Promise.resolve(), toggle } },
    ],
  });
  const fixture = TestBed.createComponent(LateComponent);
  const menus = TestBed.inject(SideMenus);
  // Both taps store the same value, and the directive sets it back to null before it calls
  // `toggle`, so two taps make one call.
  menus.toggle('principal');
  menus.toggle('principal');
  await settled();
  if (left) await TestBed.inject(Router).navigateByUrl('/pharmacie');
  fixture.componentInstance.there.set(true);
  await settled();
  expect(toggle).toHaveBeenCalledTimes(opened);
});
