import { TestBed } from '@angular/core/testing';
import { TelemedPriceComponent } from './telemed-price.component';

it.each([
  [85, '77', '857'], ['', '0', null], ['', '05', '5'], [60, '5', '605'], [857, '<', '85'], ['', '<', null], [1234, '5', '1234'], [1234, '<<5', '125'],
])('a price of %j and the keys %s', (price, keys, confirmed) => {
  const fixture = TestBed.createComponent(TelemedPriceComponent);
  fixture.componentRef.setInput('price', price);
  let answer: unknown = null;
  fixture.componentInstance.SetSelecteprice.subscribe((text) => (answer = (JSON.parse(text) as { price: string }).price));
  for (const key of keys) {
    if (key === '<') fixture.componentInstance['delete']();
    else fixture.componentInstance['setPrice'](Number(key));
  }
  fixture.componentInstance['editPrice']();
  expect(answer).toBe(confirmed);
});
