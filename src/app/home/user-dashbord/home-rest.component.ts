import { Component, input } from '@angular/core';
import { piecemeal } from '../../ui/lists/piecemeal';
import { AskCardComponent } from './ask-card.component';
import { FollowAnswersComponent } from './follow-answers.component';
import { FollowedArticleComponent } from './followed-article.component';
import { MagazineBlockComponent } from './magazine-block.component';
import { QuestionsBlockComponent } from './questions-block.component';
import { ScanCardComponent } from './scan-card.component';
import { SpecialityTilesComponent } from './speciality-tiles.component';

/** The home below its first blocks. */
@Component({
  selector: 'app-home-rest',
  imports: [
    AskCardComponent,
    FollowAnswersComponent,
    FollowedArticleComponent,
    MagazineBlockComponent,
    QuestionsBlockComponent,
    ScanCardComponent,
    SpecialityTilesComponent,
  ],
  template: `
    @if (patient()) { <app-follow-answers /> }
    <app-speciality-tiles />
    @if (shown() > 0) {
      @if (patient()) { <app-followed-article /> }
      <app-scan-card />
      <app-questions-block />
    }
    @if (shown() > 1) {
      <app-magazine-block />
      <app-ask-card />
    }
  `,
  styles: `:host { display: contents }`,
})
export class HomeRestComponent {
  readonly patient = input.required<boolean>();
  protected readonly shown = piecemeal(
    () => true,
    () => 2,
  );
}
