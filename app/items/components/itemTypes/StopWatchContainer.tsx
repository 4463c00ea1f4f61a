import { graphql } from "react-relay";
import { nowInSeconds } from "../../../core/time";
import { getTime } from "../../../core/time/serverTime";
import { StopWatch } from "./StopWatch";
import type { ItemControlProps } from "./types";

graphql`
  fragment StopWatchContainer_itemResult on ItemResult {
    resultDouble
    completionTimestamp
  }
`;

/**
 * Answers with the time that something takes. While the watch runs, the answer is the time of its start, so that it
 * goes on across restarts and on other devices. Afterwards it is the time measured, in milliseconds.
 */
export const StopWatchContainer = ({
  itemResult,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const { resultDouble, isMarkedNA } = itemResult;
  // An item marked as not applicable can still be measured.
  const completionTimestamp = isMarkedNA ? null : itemResult.completionTimestamp;
  const handleCommit = () =>
    commit(
      completionTimestamp == null && resultDouble == null
        ? { resultDouble: nowInSeconds(), completionTimestamp: null }
        : // Stopping changes no answer, so nobody is asked why.
          { resultDouble: getTime() - (resultDouble ?? 0) * 1000, auditComment: null },
    );
  return (
    <StopWatch
      timer={resultDouble}
      isCompleted={completionTimestamp}
      promptText={promptText}
      isReadOnly={isReadOnly}
      isSaving={isSaving}
      onTimerPress={handleCommit}
    />
  );
};
