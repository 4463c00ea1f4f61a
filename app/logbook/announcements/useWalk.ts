import { useEffect, useState } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { useSingleTap } from "../../components/useSingleTap";
import type { State } from "../../core/store/state";
import {
  incrementFailedAttempts,
  resetFailedAttempts,
  resetOptionsSelected,
  selectOptionsSelected,
} from "../state/announcements";
import { useFailedAttempts } from "./useFailedAttempts";
import { type Announcement, getFailed, getSteps, type Step } from "./walk";

interface Walk {
  /** Undefined after a wrong answer. `goOn` then leads through the failed announcements again. */
  readonly step: Step | undefined;
  readonly isFirst: boolean;
  readonly isLast: boolean;
  /** False until the question is answered. */
  readonly mayGoOn: boolean;
  readonly goOn: () => void;
  readonly goBack: () => void;
}

/** The person whose answers are in the store. */
let answeredBy: string | undefined;

/** Leads a person through announcements and questions, until every answer is right. */
export const useWalk = (
  announcements: readonly Announcement[],
  personId: string,
  complete: () => void,
): Walk => {
  const store = useStore<State>();
  const dispatch = useDispatch();
  // A copy from the start: an announcement confirmed elsewhere must not move the steps under somebody's finger.
  const [pass, setPass] = useState(announcements);
  const [position, setPosition] = useState(0);

  useEffect(() => {
    // Answers are kept in the store, so that the same person finds them again after an interruption.
    if (answeredBy !== personId) {
      dispatch(resetOptionsSelected());
      dispatch(resetFailedAttempts());
    }
    answeredBy = personId;
  }, [personId, dispatch]);

  const steps = getSteps(pass);
  const step = steps[position];
  const question = step?.question;
  const isCounted = useFailedAttempts(personId, question && step.announcement.id);
  const answers = useSelector(selectOptionsSelected);
  const isAnswered = !question || answers.some(({ questionId }) => questionId === question.id);
  const isLast = position === steps.length - 1;

  // A second tap would skip something that nobody has read.
  const goOn = useSingleTap(() => {
    if (step && !isLast) return setPosition(position + 1);
    const failed = getFailed(pass, selectOptionsSelected(store.getState()));
    if (!step) {
      dispatch(resetOptionsSelected());
      setPass(failed);
      setPosition(0);
    } else if (failed.length > 0) {
      for (const { id } of failed) dispatch(incrementFailedAttempts(id));
      setPosition(position + 1);
    } else complete();
  });
  return {
    step,
    isFirst: position === 0,
    isLast,
    mayGoOn: isAnswered && isCounted,
    goOn,
    goBack: () => setPosition(position - 1),
  };
};
