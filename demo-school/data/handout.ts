/** A page of paper that any reader of PDF files opens, with these lines on it. In Latin letters only. */
export function handout(title: string, lines: readonly string[]): Blob {
  // Backslashes and brackets have a meaning of their own inside a PDF string, so each gets a
  // backslash before it: a(b) becomes (a\(b\)).
  const literal = (text: string) => `(${text.replace(/[\\()]/g, String.raw`\$&`)})`;
  const text = [
    `BT /F1 22 Tf 56 770 Td ${literal(title)} Tj /F1 13 Tf 0 -18 Td`,
    ...lines.map(line => `0 -22 Td ${literal(line)} Tj`),
    'ET',
  ].join('\n');
  // The position gives an object its number, counted from 1, and references such as 4 0 R count on
  // this order.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    // Taken before the object is added, as the table needs the place where it starts; characters
    // equal bytes only while the text is plain ASCII.
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return new Blob([file + table + end], { type: 'application/pdf' });
}
