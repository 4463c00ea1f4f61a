import { useRef } from "react";
import { useDispatch } from "react-redux";
import { usePromisePortal } from "../../../components";
import { useGone } from "../../../components/useGone";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import {
  checkHasPendingCorrectiveAction,
  isBlockingConditionalDisplayTrigger,
} from "../../../listEngine/items";
import { getTexts } from "../../../listEngine/kit/texts";
import { TEMPERATURE_MEASUREMENT_SOURCE } from "../../../listEngine/logEvents";
import { temperatureMeasurementSources } from "../../../listEngine/measurement";
import { resetTimer } from "../../../state/auth/personAuth";
import { ConditionalDisplayModalContainer } from "../../saving/ConditionalDisplayModalContainer";
import type { ItemChanges } from "../../saving/types";
import { giveUpAnswer, putAside } from "../../saving/unsavedAnswers";
import { useItemAuditing } from "../../saving/useItemAuditing";
import { useSaveItemChange } from "../../saving/useItemValueChange";
import type { AnsweredList } from "../../saving/useLeaveWhenDone";
import { withAuthor } from "../../saving/withAuthor";
import type { NumberPadItem } from "./numberPadItem";

interface Options extends AnsweredList {
  /** Leads back to the list, which shows what a number calls for, or that it could not be saved. */
  readonly leaveForList: () => void;
  /** An answer can show or hide other items. */
  readonly onSaved: () => void;
}

/**
 * Saves numbers behind the pad, while people type the next ones. Questions about them wait until the pad has gone, and then for
 * each other.
 */
export const useRecordNumber = ({ leaveForList, onSaved, ...list }: Options) => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const checkAudit = useItemAuditing();
  const save = useSaveItemChange(list);
  const padGone = useGone();
  const last = useRef<Promise<void>>(Promise.resolve());

  const record = async (item: NumberPadItem, changes: ItemChanges, before: Promise<void>): Promise<void> => {
    const getTurn = async () => {
      leaveForList();
      await padGone;
      await before;
    };
    const isChanged = !changes.isMarkedNA && changes.resultDouble !== (item.resultDouble ?? null);
    if (isChanged && isBlockingConditionalDisplayTrigger(item)) {
      await getTurn();
      const { listInstanceId, goToListInstance } = list;
      const itemText = getTexts(item.itemTemplate?.text, item.itemTemplate?.localizedTexts).primary;
      await showPortalAsync(ConditionalDisplayModalContainer, { listInstanceId, goToListInstance, itemText });
      return;
    }
    // The value is of this moment and this person, also if they are away for an hour before they say why.
    const measured = {
      ...changes,
      ...(changes.resultDouble !== null && { completionTimestamp: nowInSeconds() }),
    };
    const answer = withAuthor(measured);
    const keep = () => putAside(item.id, answer);
    const { allowAction, auditComment } = await checkAudit(item, {
      isTyped: changes.resultDouble !== null,
      onAuditStarted: async () => {
        keep();
        await getTurn();
      },
      onAuditCancelled: () => giveUpAnswer(item.id),
      leaveUnsaved: keep,
    });
    if (!allowAction) return;
    dispatch(resetTimer());
    const saved = await save(item, { ...measured, auditComment });
    onSaved();
    // The item's row shows the failure, and keeps the number.
    if (!saved) return leaveForList();
    logLists(TEMPERATURE_MEASUREMENT_SOURCE, {
      type: temperatureMeasurementSources.NUMPAD,
      probeRequirement: item.itemTemplate?.requireProbe,
      unit: item.itemTemplate?.unit,
    });
    const [result] = saved;
    const isListDone = Boolean(result?.listInstance?.completionTimestamp);
    if (isListDone || (result && checkHasPendingCorrectiveAction({ ...item, ...result }))) leaveForList();
  };

  return (item: NumberPadItem, changes: ItemChanges): void =>
    void (last.current = record(item, changes, last.current));
};
