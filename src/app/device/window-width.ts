import { signal } from '@angular/core';

/** How wide the window is. Who asks the browser while a page is being drawn has it laid out half-finished. */
export const windowWidth = signal(innerWidth);
addEventListener('resize', () => windowWidth.set(innerWidth));
