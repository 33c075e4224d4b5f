/** Characters that the standard fonts' table has elsewhere than Unicode. */
const moved: Record<string, string> = { '’': "'", 'œ': 'oe', '€': 'EUR', '–': '-', '−': '-' };

/**
 * Replacement comes first, so that the backslashes added before \ ( ) stay. What `moved` lacks
 * becomes "?", line breaks included, and every character left fits one latin1 byte.
 */
const escaped = (text: string): string => text.replace(/[^\u0020-\u00ff]/g, (letter) => moved[letter] ?? '?').replace(/[\\()]/g, '\\$&');

/** A real PDF of one page: a title and lines of text. */
export function pdf(title: string, lines: string[]): Uint8Array {
  // Each Td moves relative to the line before: the title stands at 770, the first line at 770 - 20
  // - 22 = 728.
  const text = [
    `BT /F1 20 Tf 60 770 Td (${escaped(title)}) Tj /F1 12 Tf 0 -20 Td`,
    ...lines.map((line) => `0 -22 Td (${escaped(line)}) Tj`),
    'ET',
  ].join('\n');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  // Object numbers follow array order, and the "n 0 R" references rely on it. Each offset is taken
  // before its object is appended: the first is 9, the header's length.
  const offsets = objects.map((object, index) => {
    const at = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(at).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  // Must stay latin1: one byte per character is what makes the string lengths above valid as byte
  // offsets and as /Length.
  return Buffer.from(file, 'latin1');
}
