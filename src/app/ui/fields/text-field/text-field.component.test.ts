import { TestBed } from '@angular/core/testing';
import { TextFieldComponent } from './text-field.component';

it('shows no more characters than it takes, and forgets the blanks of a copied text', () => {
  const fixture = TestBed.createComponent(TextFieldComponent);
  fixture.componentRef.setInput('label', 'Code');
  fixture.componentRef.setInput('limit', 4);
  fixture.detectChanges();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  for (const typed of ['ABCD', 'ABCDE', ' ABCD ']) {
    box.value = typed;
    box.dispatchEvent(new Event('input'));
    expect([box.value, fixture.componentInstance.value()]).toEqual(['ABCD', 'ABCD']);
  }
});
