/*
 * Checks which parts of a text get marked, by rendering the directive in a host and reading back
 * the paragraph's child nodes. Each case sets the inputs through signals, waits for the rendering
 * to settle and compares one string, where brackets stand for mark elements.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HighlightDirective } from './highlight.directive';

@Component({
  selector: 'app-host',
  imports: [HighlightDirective],
  template: `<p appTextHighlight [content]="content()" [searchTerm]="term()" [caseSensitive]="exact()"></p>`,
})
class HostComponent {
  readonly content = signal<string | undefined>('');
  readonly term = signal<string | undefined>('');
  readonly exact = signal(false);
}

/** The shown text, with its marks in brackets. */
async function shown(set: (host: HostComponent) => void, then?: (host: HostComponent) => void): Promise<string> {
  const fixture = TestBed.createComponent(HostComponent);
  set(fixture.componentInstance);
  await fixture.whenStable();
  // The second change comes after a finished first rendering, so it tests an update and not just a
  // later starting value.
  then?.(fixture.componentInstance);
  await fixture.whenStable();
  const text = (fixture.nativeElement as HTMLElement).querySelector('p')!;
  return [...text.childNodes].map((node) => (node instanceof HTMLElement ? `[${node.textContent}]` : node.textContent)).join('');
}

// In 'aaaaa' the term 'aa' matches at 0 and 2, which leaves the last letter unmarked. The capital
// İ takes two code units in lower case: positions found in a lowercased copy would lie 2 too far
// after 'İİ', so this case holds only if the original text is searched.
it.each([
  ['both spellings', 'Sami et sami', 'sami', false, '[Sami] et [sami]'],
  ['only the exact spelling', 'Sami et sami', 'sami', true, 'Sami et [sami]'],
  ['without overlap', 'aaaaa', 'aa', false, '[aa][aa]a'],
  ['pattern characters as they stand', '+216 (a+b)', '+', false, '[+]216 (a[+]b)'],
  ['a bracket', 'Dr (Ali)', '(', false, 'Dr [(]Ali)'],
  ['nothing for a term that begins with a full stop', 'a.b', '.b', false, 'a.b'],
  ['after a letter that grows in lower case', 'İİ Ali', 'ali', false, 'İİ [Ali]'],
  ['Arabic', 'د. علي بن علي', 'علي', false, 'د. [علي] بن [علي]'],
  ['markup as text', '<b>A&B</b>', 'a&b', false, '<b>[A&B]</b>'],
  ['nothing without a term', 'Ali', undefined, false, 'Ali'],
  ['an absent text', undefined, 'a', false, ''],
])('marks %s', async (_, content, term, exact, expected) => {
  expect(
    await shown((host) => {
      host.content.set(content);
      host.term.set(term);
      host.exact.set(exact);
    }),
  ).toBe(expected);
});

// The term stays 'a' while the text changes, so the marks of 'Ali' have to give way to those of
// 'Sami'.
it('follows its text, as a name in another language', async () => {
  expect(
    await shown(
      (host) => {
        host.content.set('Ali');
        host.term.set('a');
      },
      (host) => host.content.set('Sami'),
    ),
  ).toBe('S[a]mi');
});
