import { Component } from '@angular/core';
import { texts } from '../../core/language.service';
import { ComingSoonPanelComponent } from '../../ui/coming-soon-panel/coming-soon-panel.component';

/** Where patients will ask the doctors their question. */
@Component({
  selector: 'app-user-pose-question',
  imports: [ComingSoonPanelComponent],
  template: '<app-coming-soon-panel [title]="texts().question" />',
  styles: 'app-coming-soon-panel { display: contents }',
})
export class UserPoseQuestionComponent {
  protected readonly texts = texts('dashbord');
}
