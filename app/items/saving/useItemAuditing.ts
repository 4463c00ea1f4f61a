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
      if (!isAuditing({ id: personId }, selectAuthedPersonId(store.getState())))
        return { allowAction: true, auditComment: null };
      onAuditStarted?.();
      const { cancelled, data } = await showPortalAsync(ItemAuditDrawer);
      if (!cancelled) return { allowAction: true, auditComment: data.value };
      onAuditCancelled?.();
      return { allowAction: false, auditComment: null };
    },
    [store, showPortalAsync],
  );
};
