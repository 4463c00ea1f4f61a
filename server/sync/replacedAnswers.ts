import { differs, isAnswered, VALUE } from "./answerColumns";
import { findSender, isDerived } from "./answerOrigin";
import { compareBeside, isChosen, isPhotoItem, readBeside, type RowBeside } from "./besideAnswers";
import { addOtherTime, addToHistory, copyToHistory } from "./earlierAnswers";
import type { AnswerVersions, Intake } from "./intake";

const nameChoices = (beside: readonly RowBeside[]): string =>
  beside
    .filter(isChosen)
    .map(({ row }) => String(row.resultId))
    .toSorted()
    .join();

/** Whether somebody takes away the photos of an item while another one has come, so that it stays answered. */
export function hasOtherPhotos(intake: Intake, versions: AnswerVersions): boolean {
  const { row, current } = versions;
  if (isAnswered(row) || !isAnswered(current) || !isPhotoItem(intake, current)) return false;
  return compareBeside(intake, versions).some((photo) => isChosen(photo) && photo.own?.active !== 1);
}

/**
 * Sets aside another device's answer, which this one did not know of. What stands beside it becomes what this device has
 * there, and its changes to that follow. Photos that several people have taken for one item all stay, until one of them
 * submits it.
 */
export function replaceAnother(intake: Intake, versions: AnswerVersions, isSubmission: boolean): void {
  const { table, itemId, current, row } = versions;
  if (!isSubmission && !differs(VALUE, current, row) && isPhotoItem(intake, current)) return;
  const replaced = compareBeside(intake, versions);
  for (const beside of replaced) intake.adapt(beside.table, beside.row, beside.own ?? { active: 0 });
  if (!isAnswered(current) || isDerived(intake, current)) return;
  // The choices of the new answer come after it. With them both may turn out to be the same.
  intake.atEnd(() => {
    const chosen = nameChoices(readBeside(intake, itemId, current));
    if (!differs(VALUE, current, row) && chosen === nameChoices(replaced)) {
      addOtherTime(intake, current, row);
      return;
    }
    const auditId = addToHistory(intake, current);
    for (const beside of replaced) copyToHistory(intake, beside, auditId);
    // In an open list everybody sees what stands, and can correct it.
    const deviceId = isSubmission ? findSender(intake, versions) : undefined;
    if (deviceId !== undefined) intake.noteUntold({ table, itemId, answer: current }, { deviceId });
  });
}
