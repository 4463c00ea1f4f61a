import { useCallback } from "react";
import { useStore } from "react-redux";
import { useRelayEnvironment } from "react-relay";
import type { IEnvironment } from "relay-runtime";
import { usePromisePortal } from "../../components";
import type { State } from "../../core/store/state";
import { isAuditing } from "../../listEngine/items";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { ItemAuditDrawer } from "./ItemAuditDrawer";
import type { ChangedItem } from "./types";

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
  itemResult: Pick<ChangedItem, "id" | "person">,
  options?: AuditOptions,
) => Promise<AuditResult>;

/** From the record store: another answer may have come since the caller was drawn, or its pop-up was opened. */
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

/** Whoever changes the answer of another person is asked for the reason. */
export const useItemAuditing = (): CheckAudit => {
  const store = useStore<State>();
  const environment = useRelayEnvironment();
  const { showPortalAsync } = usePromisePortal();
  return useCallback(
    async (itemResult, { onAuditStarted, onAuditCancelled } = {}) => {
      // From the store: somebody may have signed in since the caller was drawn.
      const askedId = selectAuthedPersonId(store.getState());
      if (!isAuditing({ id: readAnswerer(environment, itemResult) }, askedId))
        return { allowAction: true, auditComment: null };
      onAuditStarted?.();
      const { cancelled, data } = await showPortalAsync(ItemAuditDrawer);
      if (!cancelled) return { allowAction: true, auditComment: data.value };
      onAuditCancelled?.();
      const hasLeft = selectAuthedPersonId(store.getState()) !== askedId;
      return { allowAction: false, auditComment: null, hasLeft };
    },
    [store, environment, showPortalAsync],
  );
};
