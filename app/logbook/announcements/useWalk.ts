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
  /** None is left where an answer was wrong: the next one leads through those announcements again. */
  readonly step: Step | undefined;
  readonly isFirst: boolean;
  readonly isLast: boolean;
  /** A question waits for its answer. */
  readonly mayGoOn: boolean;
  readonly goOn: () => void;
  readonly goBack: () => void;
}

/** Whose answers the store holds. */
let answeredBy: string | undefined;

/** Leads one person from announcement to announcement, and from question to question until every answer is right. */
export const useWalk = (
  announcements: readonly Announcement[],
  personId: string,
  complete: () => void,
): Walk => {
  const store = useStore<State>();
  const dispatch = useDispatch();
  // As it was at the start: what is confirmed meanwhile must not move the steps under somebody's finger.
  const [pass, setPass] = useState(announcements);
  const [position, setPosition] = useState(0);

  useEffect(() => {
    // They outlive the walk, so that whoever was interrupted finds their answers again.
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

  // A second tap would pass over what nobody has read yet.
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
