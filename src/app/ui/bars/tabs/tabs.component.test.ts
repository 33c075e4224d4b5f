/*
 * Presses arrow keys on a real row of three tabs and checks that choice and focus move together,
 * past both ends and in a right-to-left row.
 */
import { TestBed } from '@angular/core/testing';
import { TabsComponent } from './tabs.component';

it('goes from tab to tab with the arrow keys, round the ends', async () => {
  const fixture = TestBed.createComponent<TabsComponent<string>>(TabsComponent);
  fixture.componentRef.setInput(
    'tabs',
    ['a', 'b', 'c'].map((id) => ({ id, name: id })),
  );
  fixture.componentRef.setInput('chosen', 'a');
  await fixture.whenStable();
  const row = fixture.nativeElement as HTMLElement;
  // Only an element within the document can take focus, which `press` reads back.
  document.body.append(row);
  const press = async (key: string) => {
    row.dispatchEvent(new KeyboardEvent('keydown', { key }));
    await fixture.whenStable();
    return [fixture.componentInstance.chosen(), document.activeElement?.textContent.trim()];
  };
  expect(await press('ArrowLeft')).toEqual(['c', 'c']);
  expect(await press('ArrowRight')).toEqual(['a', 'a']);
  row.dir = 'rtl';
  row.style.direction = 'rtl';
  // Right to left, the left arrow goes forward: from a to b.
  expect(await press('ArrowLeft')).toEqual(['b', 'b']);
  row.remove();
});
