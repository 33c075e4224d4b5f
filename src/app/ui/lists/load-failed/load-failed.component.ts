import { Component, input, output } from '@angular/core';
import { comesBack } from '../../../core/comes-back';
import { texts } from '../../../core/language.service';
import { cloudOfflineOutline } from '../../pictures/first-icons';
import { EmptyStateComponent } from '../empty-state/empty-state.component';

/** Stands in the place of a list that could not be loaded, and asks for it again: when it is tapped, and by itself when the network or the person comes back. */
@Component({
  selector: 'app-load-failed',
  imports: [EmptyStateComponent],
  template: `<app-empty-state [icon]="icon" [title]="texts().title" [action]="controls().reessayer" (act)="again.emit()" />`,
})
export class LoadFailedComponent {
  readonly again = output();
  /** Another try is more than a question: only a tap asks for it. */
  readonly byHand = input(false);
  protected readonly texts = texts('load-failed');
  protected readonly controls = texts('controls');
  protected readonly icon = cloudOfflineOutline;

  constructor() {
    comesBack().subscribe(() => this.byHand() || this.again.emit());
  }
}
