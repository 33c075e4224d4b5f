import { TestBed } from '@angular/core/testing';
import { LanguageService } from '../../core/language.service';
import { SubstituteNoticeComponent } from './substitute-notice.component';

it('says who stands in for whom', () => {
  const texts = { theDoc: 'Le docteur', changedBy: 'remplace le docteur' };
  const fixture = TestBed.configureTestingModule({
    providers: [{ provide: LanguageService, useValue: { section: () => () => texts, local: (record: { name: string }) => record.name } }],
  }).createComponent(SubstituteNoticeComponent);
  fixture.componentRef.setInput('doctor', { id: '7', name: 'Salma Ben Youssef', speciality: 'Cardiologue' });
  fixture.componentRef.setInput('substitute', { name: 'Leila Mrad', start_date: '2024-02-10', end_date: '2024-02-15' });
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).querySelector('p')?.textContent?.trim()).toBe('Le docteur Leila Mrad remplace le docteur Salma Ben Youssef');
});
