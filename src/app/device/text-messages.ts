import { inject, Service } from '@angular/core';
import { defer, EMPTY, filter, from, map, type Observable, switchMap, take } from 'rxjs';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';

/** Text messages meant for this app: those that end with its hash. */
@Service()
export class TextMessages {
  private readonly platform = inject(PhonePlatform);

  async appHash(): Promise<string | null> {
    if (this.platform.kind !== 'phone') return (await simulation())?.appHash ?? null;
    return (await VantuPhone.appHash()).hash;
  }

  /** The whole text of the next message, then the end; only the end when none comes within five minutes. */
  next(): Observable<string> {
    return defer(() => {
      if (this.platform.kind !== 'phone') {
        return from(simulation()).pipe(
          switchMap((phone) => phone?.texts.pipe(filter((text) => text.trimEnd().endsWith(phone.appHash))) ?? EMPTY),
        );
      }
      return from(VantuPhone.nextText()).pipe(
        map(({ text }) => text),
        filter((text) => text !== null),
      );
    }).pipe(take(1));
  }
}
