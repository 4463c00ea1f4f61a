import { useCallback } from "react";
import { useStore } from "react-redux";
import { useRelayEnvironment } from "react-relay";
import type { IEnvironment } from "relay-runtime";
import { usePromisePortal } from "../../components";
import { subscribe } from "../../core/context";
import { getId } from "../../core/globalId";
import type { State } from "../../core/store/state";
import { dbManager } from "../../database";
import { checkIsClosed } from "../../listEngine/closedLists";
import { isAuditing } from "../../listEngine/items";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { ItemAuditDrawer } from "./ItemAuditDrawer";
import type { ChangedItem } from "./types";
import { getUnsavedAnswer, putAside } from "./unsavedAnswers";

interface AuditResult {
  readonly allowAction: boolean;
  /** The reason that was given. Null when none was asked for. */
  readonly auditComment: string | null;
  /** Whose sign-out has closed the question, or came before it. They haven't given up the change. */
  readonly leftId?: string;
}

interface AuditOptions {
  /** Called before the question is shown. */
  readonly onAuditStarted?: () => void;
  readonly onAuditCancelled?: () => void;
}

type CheckAudit = (
  itemResult: Pick<ChangedItem, "id" | "person">,
  options?: AuditOptions,
) => Promise<AuditResult>;

/**
 * Who gave the present answer, by the record store: it may have changed since the caller was drawn or its pop-up
 * opened.
 */
const readAnswerer = (
  environment: IEnvironment,
  { id, person }: Pick<ChangedItem, "id" | "person">,
): string | undefined => {
  const present = environment.getStore().getSource().get(id)?.person as
    | { readonly __ref: string }
    | null
    | undefined;
  return present === undefined ? person?.id : present?.__ref;
};

/**
 * Whether the item's list or work order was deleted or submitted, and takes no more answers. A failure to read that
 * doesn't count.
 */
const isListClosed = ({ id }: Pick<ChangedItem, "id">): Promise<boolean> =>
  checkIsClosed(dbManager.connections.read, getId(id) ?? "").catch(() => false);

const ALLOWED: AuditResult = { allowAction: true, auditComment: null };
const REFUSED: AuditResult = { allowAction: false, auditComment: null };

/**
 * Asks for a reason before another person's answer is changed. In a deleted or submitted list a reason wouldn't help: the
 * change goes on without one, and whoever made it reads what becomes of it.
 */
export const useItemAuditing = (): CheckAudit => {
  const store = useStore<State>();
  const environment = useRelayEnvironment();
  const { showPortalAsync } = usePromisePortal();
  return useCallback(
    async (itemResult, { onAuditStarted, onAuditCancelled } = {}) => {
      const { state, changes } = getUnsavedAnswer(itemResult.id) ?? {};
      // Until an earlier tap is saved, its reason holds for the next one too.
      if (state === "waiting" && changes?.auditComment != null)
        return { allowAction: true, auditComment: changes.auditComment };
      // Read from the store, since somebody may have signed in after the caller was drawn.
      const askedId = selectAuthedPersonId(store.getState());
      const hasLeft = () => selectAuthedPersonId(store.getState()) !== askedId;
      const left: AuditResult = { ...REFUSED, leftId: askedId };
      if (!isAuditing({ id: readAnswerer(environment, itemResult) }, askedId)) return ALLOWED;
      if (await isListClosed(itemResult)) return ALLOWED;
      if (hasLeft()) return left;
      onAuditStarted?.();
      // Once a reason is begun, the question waits for its person. A text behind it would keep others from submitting the
      // list, so they have to see it.
      const stopFollowing = subscribe(({ personId }) => {
        const kept = getUnsavedAnswer(itemResult.id);
        if (personId !== askedId && kept?.state === "waiting" && kept.changes.personId === askedId)
          putAside(itemResult.id, kept.changes);
      });
      const { cancelled, data } = await showPortalAsync(ItemAuditDrawer);
      stopFollowing();
      if (!cancelled) return { allowAction: true, auditComment: data.value };
      if (hasLeft()) return left;
      if (await isListClosed(itemResult)) return ALLOWED;
      onAuditCancelled?.();
      return REFUSED;
    },
    [store, environment, showPortalAsync],
  );
};
