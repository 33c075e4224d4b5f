import { Directive, ElementRef, inject, input } from '@angular/core';
import { makeMovable } from '../../device/movable';

/** Lets a finger move an element about inside what holds it; a tap on it still counts as one. */
@Directive({ selector: '[appMovable]' })
export class MovableDirective {
  readonly appMovable = input.required<'everywhere' | 'vertically'>();

  constructor() {
    makeMovable(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, this.appMovable);
  }
}
