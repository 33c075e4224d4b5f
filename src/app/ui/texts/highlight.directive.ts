/*
 * Rebuilds the element's children whenever the text, the term or the case setting changes. Matches
 * become mark elements and the stretches between them plain text nodes, so markup in the content
 * is shown and not parsed.
 */
import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** Shows a text and marks each occurrence of what the user is searching for. */
@Directive({ selector: '[appTextHighlight]' })
export class HighlightDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly content = input<string | null>();
  readonly searchTerm = input<string | null>();
  readonly caseSensitive = input(false);

  constructor() {
    effect(() => this.highlight(this.content() ?? '', this.searchTerm() ?? ''));
  }

  private highlight(content: string, term: string): void {
    const nodes: (string | Node)[] = [];
    let end = 0;
    if (term && !term.startsWith('.')) {
      // Under the u flag only syntax characters may be escaped: adding a hyphen to this set would
      // make such a term throw.
      const literal = new RegExp(term.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), this.caseSensitive() ? 'gu' : 'giu');
      for (const { 0: found, index } of content.matchAll(literal)) {
        const mark = document.createElement('mark');
        mark.className = 'app-text-highlight';
        mark.textContent = found;
        nodes.push(content.slice(end, index), mark);
        end = index + found.length;
      }
    }
    // The rest after the last match, or the whole text when nothing matched.
    this.element.replaceChildren(...nodes, content.slice(end));
  }
}
