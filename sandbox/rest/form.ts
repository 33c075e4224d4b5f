import { readDate } from '../world/dates.ts';
import { readId } from '../world/table.ts';

/** One tolerant reader for the many ways in which forms write ids, dates, countries and lists. */
export class Form {
  private readonly fields = new Map<string, string>();
  readonly uploads: { field: string; name: string; type: string; bytes: Uint8Array }[] = [];

  static async read(request: Request): Promise<Form> {
    const form = new Form();
    const data = await request.formData().catch(() => new FormData());
    for (const [name, value] of data) {
      if (typeof value === 'string') form.fields.set(name, value);
      else form.uploads.push({ field: name, name: value.name, type: value.type, bytes: new Uint8Array(await value.arrayBuffer()) });
    }
    return form;
  }

  has(name: string): boolean {
    return this.fields.has(name);
  }

  /** The fields that hold the word "undefined": the sender forgot to leave them out. */
  forgotten(): string[] {
    return [...this.fields].filter(([, value]) => value === 'undefined').map(([name]) => name);
  }

  /** The text as it was sent, with its blanks and line ends; "" when absent. */
  text(name: string): string {
    return this.fields.get(name) ?? '';
  }

  /** A sent file that holds something. Its name tells the kind, or else its media type. */
  upload(field: string): { extension: string; bytes: Uint8Array } | undefined {
    const file = this.uploads.find((one) => one.field === field && one.bytes.length > 0);
    const extension = /\.([^.]+)$/.exec(file?.name ?? '')?.[1] ?? file?.type.split('/')[1]?.split(';')[0] ?? '';
    return file && { extension, bytes: file.bytes };
  }

  /** The text, or null when it is absent, empty or the word "null". */
  maybe(name: string): string | null {
    const text = this.text(name);
    return text.trim() && text !== 'null' ? text : null;
  }

  /** "1" means on; anything else, such as "0", "null" or nothing, means off. */
  flag(name: string): boolean {
    return this.text(name) === '1';
  }

  /** 0 when there is none. */
  id(name: string): number {
    return readId(this.text(name));
  }

  /** "(7,12)", "7-12-" and "7,12" alike. */
  ids(name: string): number[] {
    return (this.text(name).match(/\d+/g) ?? []).map(Number);
  }

  number(name: string): number | null {
    const text = this.maybe(name);
    const value = text === null ? NaN : Number(text.replace(',', '.'));
    return Number.isFinite(value) ? value : null;
  }

  date(name: string): Date | undefined {
    return readDate(this.text(name));
  }

  /** The number of a page of a list, from 0. */
  page(): number {
    return Math.max(0, Math.trunc(this.number('page') ?? 0));
  }

  country(name: string): string {
    return this.text(name).trim().toLowerCase() || 'tn';
  }

  /** A field that holds JSON text; undefined when it cannot be read. */
  json(name: string): unknown {
    try {
      return JSON.parse(this.text(name));
    } catch {
      return undefined;
    }
  }
}
