interface PrintableCard {
  card: {
    student: { firstName: string; middleName: string; lastName: string; studentNumber: string };
    section: { name: string };
    averagePercent: string;
    classRank: number | null;
    classSize: number;
    classTeacherComment: string | null;
    principalComment: string | null;
  };
  subjects: {
    subject: { name: string };
    continuousPercent: number | null;
    examinationPercent: number | null;
    finalPercent: number;
    letter: string;
  }[];
  term: { name: string; academicYear: { label: string } };
  school: { name: string };
}

const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
const figure = (percent: number | null) => (percent === null ? '—' : percent.toFixed(1));

/** The page that goes home on paper. */
export function drawCard({ card, subjects, term, school }: PrintableCard, original: boolean): string {
  const { student } = card;
  const rows = subjects.map(
    ({ subject, continuousPercent, examinationPercent, finalPercent, letter }) =>
      `<tr><td>${subject.name}<td>${figure(continuousPercent)}<td>${figure(examinationPercent)}<td>${figure(finalPercent)}<td>${letter}`,
  );
  const remark = (who: string, text: string | null) => (text ? `<p><b>${who}:</b> ${escaped(text)}</p>` : '');
  return `<!DOCTYPE html><html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><style>
body { font: 17px Georgia, serif; color: #14211b; margin: 56px; position: relative }
h1 { font-size: 34px; font-weight: 400; margin: 0; color: #1f5a45 } h2 { font-weight: 400; margin: 4px 0 28px }
table { width: 100%; border-collapse: collapse; margin: 28px 0 } th, td { text-align: right; padding: 9px 8px; border-bottom: 1px solid #dfe4de }
th:first-child, td:first-child { text-align: left } .sign { display: flex; gap: 60px; margin-top: 70px } .sign div { flex: 1; border-top: 1px solid #14211b; padding-top: 8px }
.copy { position: absolute; top: 320px; left: 0; right: 0; text-align: center; font: 700 150px sans-serif; color: #9e2a35; opacity: .12; transform: rotate(-30deg) }
</style></head><body>${original ? '' : '<div class="copy">COPY</div>'}
<h1>${school.name}</h1><h2>Report card · ${term.name} · ${term.academicYear.label}</h2>
<p><b>${student.firstName} ${student.middleName} ${student.lastName}</b><br>${student.studentNumber} · Class ${card.section.name}</p>
<table><tr><th>Subject<th>Coursework<th>Exam<th>Final<th>Grade</tr>${rows.join('')}</table>
<p>Average ${card.averagePercent}%${card.classRank ? ` · Position ${card.classRank} of ${card.classSize}` : ''}</p>
${remark('Class teacher', card.classTeacherComment)}${remark('Principal', card.principalComment)}
<div class="sign"><div>Class teacher</div><div>Principal</div><div>Parent</div></div></body></html>`;
}
