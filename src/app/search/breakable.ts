/** Long French names part where one reads on easily: "Ophtalmo-logue". */
export const breakable = (name: string): string => name.replace(/(?=(logue|niste|diste|chiatre)$)/, '\u00ad');
