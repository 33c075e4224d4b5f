import type { PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';

/** The events of a plug-in as a stream; `listen` loads the plug-in and adds the listener. */
export function pluginEvents<T>(listen: (next: (event: T) => void) => Promise<PluginListenerHandle>): Observable<T> {
  return new Observable<T>((subscriber) => {
    const handle = listen((event) => subscriber.next(event));
    handle.catch((error: unknown) => subscriber.error(error));
    return () =>
      void handle.then(
        ({ remove }) => remove(),
        () => undefined,
      );
  });
}
