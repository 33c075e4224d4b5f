import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { SideMenus } from './side-menus.service';

const { href } = location;

afterEach(() => {
  vi.useRealTimers();
  history.replaceState(null, '', href);
});

it.each([
  ['opens once, however often it was tapped', false, 1],
  ['does not open over another screen', true, 0],
])('a menu that comes seconds after the tap %s', async (_, left, opened) => {
  vi.useFakeTimers();
  const get = vi.fn<() => Promise<object | undefined>>(() => Promise.resolve(undefined));
  const toggle = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: MenuController, useValue: { get, enable: () => Promise.resolve(), toggle } }] });
  const menus = TestBed.inject(SideMenus);
  void menus.toggle('principal');
  await vi.advanceTimersByTimeAsync(3000);
  void menus.toggle('principal');
  if (left) history.replaceState(null, '', '/pharmacie');
  get.mockResolvedValue({});
  await vi.advanceTimersByTimeAsync(100);
  expect(toggle).toHaveBeenCalledTimes(opened);
});
