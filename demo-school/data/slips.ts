/** A bank's receipt, as a family would photograph it. */
export const photographedSlip = (reference: string, amount: string) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300">
<rect width="400" height="300" fill="#fff"/><rect width="400" height="48" fill="#3b2a6b"/>
<g font-family="sans-serif" fill="#222"><text x="20" y="31" font-size="18" fill="#fff">Transfer receipt</text>
<text x="20" y="95" font-size="15">To: Selam Academy</text><text x="20" y="130" font-size="15">Transaction ${reference}</text>
<text x="20" y="190" font-size="30">ETB ${amount}</text><text x="20" y="240" font-size="13" fill="#666">Thank you for banking with us.</text></g></svg>`,
    ],
    { type: 'image/svg+xml' },
  );

/** The same as a document of the bank's. */
export const printedSlip = (reference: string, amount: string) => {
  const text = `BT /F 16 Tf 30 240 Td (Transfer receipt ${reference}) Tj 0 -40 Td (ETB ${amount}) Tj ET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 400 300]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ].map((object, index) => `${index + 1} 0 obj${object}endobj\n`);
  return new Blob(['%PDF-1.4\n', ...objects, 'trailer<</Root 1 0 R>>'], { type: 'application/pdf' });
};

/** What a machine makes out on a picture: the amount and the transaction that are written somewhere in it. */
export async function readSlip(picture: Blob) {
  const text = await picture.text();
  const amount = /ETB ([\d,]+\.\d\d)/.exec(text)?.[1];
  return {
    amount: amount ? Number(amount.replaceAll(',', '')) : null,
    reference: /Transaction (\w+)/.exec(text)?.[1] ?? null,
    date: /Date (\d{4}-\d\d-\d\d)/.exec(text)?.[1],
  };
}
