import { Component, input } from '@angular/core';

@Component({ selector: 'app-user-pose-question', template: '' })
export class UserPoseQuestionComponent {
  readonly close = input(false);
  readonly activeTabIndex = input(0);
}
