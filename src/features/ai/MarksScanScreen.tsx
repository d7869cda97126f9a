import { useState } from 'react';
import { ScanStart } from './ScanStart';
import { ScanView } from './ScanView';

/** Marks that stand on paper are photographed into the gradebook. */
export function MarksScanScreen() {
  const [scanId, setScanId] = useState('');
  return scanId ? (
    <ScanView key={scanId} id={scanId} onClose={() => setScanId('')} />
  ) : (
    <ScanStart onOpen={setScanId} />
  );
}
