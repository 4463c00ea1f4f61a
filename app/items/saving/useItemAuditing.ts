import { useCallback } from "react";
import { useStore } from "react-redux";
import { usePromisePortal } from "../../components";
import type { State } from "../../core/store/state";
import { isAuditing } from "../../listEngine/items";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { ItemAuditDrawer } from "./ItemAuditDrawer";

interface AuditResult {
  readonly allowAction: boolean;
  /** Null when there was nothing to ask. */
  readonly auditComment: string | null;
  /** It was a sign-out that ended the question, and the change is still wanted. */
  readonly hasLeft?: boolean;
}

interface AuditOptions {
  /** Before the question is shown. */
  readonly onAuditStarted?: () => void;
  readonly onAuditCancelled?: () => void;
}

type CheckAudit = (
  /** Who gave the present answer. */
  personId: string | null | undefined,
  options?: AuditOptions,
) => Promise<AuditResult>;

/** Whoever changes the answer of another person is asked for the reason. */
export const useItemAuditing = (): CheckAudit => {
  const store = useStore<State>();
  const { showPortalAsync } = usePromisePortal();
  return useCallback(
    async (personId, { onAuditStarted, onAuditCancelled } = {}) => {
      // From the store: somebody may have signed in since the caller was drawn.
      const askedId = selectAuthedPersonId(store.getState());
      if (!isAuditing({ id: personId }, askedId)) return { allowAction: true, auditComment: null };
      onAuditStarted?.();
      const { cancelled, data } = await showPortalAsync(ItemAuditDrawer);
      if (!cancelled) return { allowAction: true, auditComment: data.value };
      onAuditCancelled?.();
      const hasLeft = selectAuthedPersonId(store.getState()) !== askedId;
      return { allowAction: false, auditComment: null, hasLeft };
    },
    [store, showPortalAsync],
  );
};
