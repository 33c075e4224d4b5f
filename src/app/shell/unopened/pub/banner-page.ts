import { recordOf } from '../../../core/form';
import { readUrl } from '../../../core/links';

/** The address of a banner page that may be shown: on the banner host, over https or, beside the sandbox, of the app's own origin. */
export function bannerAddress(url: string, host: string, ownOrigin: string): URL | null {
  const address = readUrl(url);
  return address && address.host === host && (address.protocol === 'https:' || address.origin === ownOrigin) ? address : null;
}

export function bannerReport(data: unknown): { banner: string; value: unknown } | null {
  const report = recordOf<{ banner?: unknown; value?: unknown }>(data);
  return typeof report?.banner === 'string' ? { banner: report.banner, value: report.value ?? null } : null;
}
