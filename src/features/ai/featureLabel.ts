/**
 * Names a feature for display; an unlisted key is shown unchanged.
 */
const LABELS: { readonly [feature: string]: string | undefined } = {
  REPORT_SUMMARY: 'Report Summary',
  MARKS_SCAN: 'Marks Scan',
};

export const featureLabel = (feature: string) => LABELS[feature] ?? feature;
