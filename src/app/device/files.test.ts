/*
 * Checks how `Files.show` treats data addresses in a browser: unreadable ones give false, others
 * are opened or downloaded by type.
 */
import { TestBed } from '@angular/core/testing';
import { Files } from './files';

// In turn: empty content, a sign that `atob` rejects, and no `;base64` marker, which leaves the
// data empty.
it.each(['data:application/pdf;base64,', 'data:application/pdf;base64,&', 'data:application/pdf,x'])(
  'shows nothing for %s, and says so',
  async (address) => {
    expect(await TestBed.inject(Files).show(address)).toBe(false);
  },
);

it.each([
  ['application/pdf', ''],
  ['text/html', 'VantuApplication.bin'],
  ['image/svg+xml', 'VantuApplication.svg'],
  ['application/vnd.openxmlformats-officedocument.wordprocessingml.document', 'VantuApplication.docx'],
])('shows or keeps a sent %s, and never runs it as a page of the app', async (type, name) => {
  vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => 'blob:file', revokeObjectURL: vi.fn() }));
  // Stays undefined if no link is clicked; '' means a link without a download name, so the file is
  // shown.
  let kept: string | undefined;
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementationOnce(function (this: HTMLAnchorElement) {
    kept = this.download;
  });
  expect(await TestBed.inject(Files).show(`data:${type};base64,${btoa('x')}`)).toBe(true);
  expect(kept).toBe(name);
});
