import { Directive, input } from '@angular/core';
import type { AgendaEvent } from '../../records/agenda';
import type { Drawings } from '../../ui/dates/calendar/calendar';

/** Says which of the calendar's drawings a template is, so that the compiler knows what it is given. */
@Directive({ selector: 'ng-template[appDrawing]' })
export class DrawingDirective<K extends keyof Drawings<AgendaEvent>> {
  readonly appDrawing = input.required<K>();

  static ngTemplateContextGuard<K extends keyof Drawings<AgendaEvent>>(
    _: DrawingDirective<K>,
    _context: unknown,
  ): _context is { $implicit: Drawings<AgendaEvent>[K] } {
    return true;
  }
}
