import { useCallback } from "react";
import { useStore } from "react-redux";
import { useRelayEnvironment } from "react-relay";
import type { IEnvironment } from "relay-runtime";
import { usePromisePortal } from "../../components";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { subscribe } from "../../core/context";
import { getId } from "../../core/globalId";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { dbManager } from "../../database";
import { checkIsClosed } from "../../listEngine/closedLists";
import { isAuditing } from "../../listEngine/items";
import { getTexts } from "../../listEngine/kit/texts";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { ItemAuditDrawer } from "./ItemAuditDrawer";
import type { ChangedItem } from "./types";
import { forgetAnswer, getUnsavedAnswer } from "./unsavedAnswers";

interface AuditResult {
  readonly allowAction: boolean;
  /** The reason that was given. Null when none was asked for. */
  readonly auditComment: string | null;
}

interface AuditOptions {
  /** See `ItemAuditDrawer`. */
  readonly isTyped?: boolean;
  /** Called before the question, which waits for it. */
  readonly onAuditStarted?: () => Promise<void>;
  readonly onAuditCancelled?: () => void;
  /** Keeps the change of whoever is signed out before they have given the reason. They haven't given it up. */
  readonly leaveUnsaved?: () => void;
}

type AuditedItem = Pick<ChangedItem, "id" | "person" | "itemTemplate">;

type CheckAudit = (itemResult: AuditedItem, options?: AuditOptions) => Promise<AuditResult>;

/**
 * Who gave the present answer, by the record store: it may have changed since the caller was drawn or its pop-up
 * opened.
 */
const readAnswerer = (environment: IEnvironment, { id, person }: AuditedItem): string | undefined => {
  const present = environment.getStore().getSource().get(id)?.person as
    | { readonly __ref: string }
    | null
    | undefined;
  return present === undefined ? person?.id : present?.__ref;
};

/** Tells an answer from an earlier one of the same person. */
const readAnswerTime = (environment: IEnvironment, { id }: AuditedItem): unknown =>
  environment.getStore().getSource().get(id)?.completionTimestamp;

/**
 * Whether the item's list or work order was deleted or submitted, and takes no more answers. A failure to read that
 * doesn't count.
 */
const isListClosed = ({ id }: AuditedItem): Promise<boolean> =>
  checkIsClosed(dbManager.connections.read, getId(id) ?? "").catch(() => false);

interface Reason {
  /** Undefined when the question was closed. */
  readonly reason: string | undefined;
  /** Whether its person has closed it, and so gives up the change. */
  readonly isRefused: boolean;
  /** Whether its person was signed out meanwhile. */
  readonly hasLeft: boolean;
}

type AskReason = (
  itemResult: AuditedItem,
  options?: Pick<AuditOptions, "isTyped" | "leaveUnsaved">,
) => Promise<Reason>;

/**
 * Asks whoever is signed in. Once a reason is begun, the question waits for its person. The change stays with its item
 * meanwhile, where others see it before they submit the list. If they have answered the item themselves, nothing is left to
 * ask, and its person reads why.
 */
export const useReasonQuestion = (): AskReason => {
  const store = useStore<State>();
  const environment = useRelayEnvironment();
  const { showPortalAsync } = usePromisePortal();
  return useCallback(
    async (itemResult, { isTyped, leaveUnsaved } = {}) => {
      const askedId = selectAuthedPersonId(store.getState());
      const answeredAt = readAnswerTime(environment, itemResult);
      const readKeeper = () => getUnsavedAnswer(itemResult.id)?.changes.personId;
      const isOver = new AbortController();
      let isAway = false;
      let hasLeft = false;
      const stopFollowing = subscribe(({ personId }) => {
        const wasAway = isAway;
        isAway = personId !== askedId;
        if (isAway && !wasAway) {
          hasLeft = true;
          leaveUnsaved?.();
        } else if (wasAway && !isAway) {
          const isReplaced = (readKeeper() ?? askedId) !== askedId;
          if (isReplaced || readAnswerTime(environment, itemResult) !== answeredAt) isOver.abort();
        }
      });
      const { text, localizedTexts } = itemResult.itemTemplate ?? {};
      const itemText = getTexts(text, localizedTexts).primary;
      const { cancelled, data } = await showPortalAsync(ItemAuditDrawer, {
        itemText,
        isTyped,
        isOver: isOver.signal,
      });
      stopFollowing();
      if (!cancelled) return { reason: data.value, isRefused: false, hasLeft };
      if (isOver.signal.aborted)
        SnackbarManager.show(t("Somebody else has changed this meanwhile. Please look at how it is now."), {
          description: itemText,
          duration: SnackbarManager.LONG,
        });
      const isRefused = !isAway && !isOver.signal.aborted;
      if (isRefused && hasLeft && readKeeper() === askedId) forgetAnswer(itemResult.id);
      return { reason: undefined, isRefused, hasLeft };
    },
    [store, environment, showPortalAsync],
  );
};

const ALLOWED: AuditResult = { allowAction: true, auditComment: null };
const REFUSED: AuditResult = { allowAction: false, auditComment: null };

/**
 * Asks for a reason before another person's answer is changed. In a deleted or submitted list a reason wouldn't help: the
 * change goes on without one, and whoever made it reads what becomes of it.
 */
export const useItemAuditing = (): CheckAudit => {
  const store = useStore<State>();
  const environment = useRelayEnvironment();
  const askReason = useReasonQuestion();
  return useCallback(
    async (itemResult, { isTyped, onAuditStarted, onAuditCancelled, leaveUnsaved } = {}) => {
      const { state, changes } = getUnsavedAnswer(itemResult.id) ?? {};
      // Until an earlier tap is saved, its reason holds for the next one too.
      if (state === "waiting" && changes?.auditComment != null)
        return { allowAction: true, auditComment: changes.auditComment };
      // Read from the store, since somebody may have signed in after the caller was drawn.
      const askedId = selectAuthedPersonId(store.getState());
      if (!isAuditing({ id: readAnswerer(environment, itemResult) }, askedId)) return ALLOWED;
      await onAuditStarted?.();
      if (await isListClosed(itemResult)) return ALLOWED;
      if (selectAuthedPersonId(store.getState()) !== askedId) {
        leaveUnsaved?.();
        return REFUSED;
      }
      const { reason, isRefused } = await askReason(itemResult, { isTyped, leaveUnsaved });
      if (reason !== undefined) return { allowAction: true, auditComment: reason };
      if (!isRefused) return REFUSED;
      if (await isListClosed(itemResult)) return ALLOWED;
      onAuditCancelled?.();
      return REFUSED;
    },
    [store, environment, askReason],
  );
};
