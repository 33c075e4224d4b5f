import { DefaultUrlSerializer, UrlTree } from '@angular/router';

/** Leaves absent query parameters out of an address, where they would turn into the word "undefined". */
export class AddressSerializer extends DefaultUrlSerializer {
  override serialize({ root, queryParams, fragment }: UrlTree): string {
    const given = Object.entries(queryParams).filter(([, value]) => value !== undefined && value !== null);
    return super.serialize(new UrlTree(root, Object.fromEntries(given), fragment));
  }
}
