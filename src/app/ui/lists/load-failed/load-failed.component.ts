import { Component, output } from '@angular/core';
import { texts } from '../../../core/language.service';
import { cloudOfflineOutline } from '../../pictures/first-icons';
import { EmptyStateComponent } from '../empty-state/empty-state.component';

/** Stands in the place of a list that could not be loaded, and asks for it again. */
@Component({
  selector: 'app-load-failed',
  imports: [EmptyStateComponent],
  template: `<app-empty-state [icon]="icon" [title]="texts().title" [action]="controls().reessayer" (act)="again.emit()" />`,
})
export class LoadFailedComponent {
  readonly again = output();
  protected readonly texts = texts('load-failed');
  protected readonly controls = texts('controls');
  protected readonly icon = cloudOfflineOutline;
}
