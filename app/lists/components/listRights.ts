import { useEnsureRight } from "../../auth/useEnsureRight";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { selectCanManageList } from "../../items/state/lists";
import { useLocation } from "../../router";
import {
  selectAuthedPersonId,
  selectIsDeviceAdmin,
  selectIsLocationAdminAndUp,
} from "../../state/auth/personAuth";
import { readManageableIds, readTemplateIds } from "../tasks/listSagas";

/** To edit or delete a list, or to end one that is not done. */
export const selectCanEndList = (state: State, listTemplateId: string): boolean =>
  selectIsDeviceAdmin(state) ||
  selectIsLocationAdminAndUp(state) ||
  selectCanManageList(state, listTemplateId);

export const useEnsureCanEndList = (listTemplateId: string): (() => Promise<boolean>) =>
  useEnsureRight(
    async (state) =>
      selectCanEndList(state, listTemplateId) ||
      // The store hears of it only some time after somebody has signed in.
      Boolean((await readManageableIds())?.includes(listTemplateId)),
    t("Only a manager can do this."),
  );

/** Where a list was offered to somebody after the one before, as the state of its route. */
export interface OfferedList {
  readonly offeredTo: string | null;
}

/** To make a list from a template. The way back leads others to the form too. */
export const useEnsureCanMakeList = (listTemplateId: string): (() => Promise<boolean>) => {
  const offered = useLocation().state as OfferedList | undefined;
  return useEnsureRight(
    async (state) =>
      (offered !== undefined && offered.offeredTo === selectAuthedPersonId(state)) ||
      (await readTemplateIds({ allowsForOnTheFlyListInstances: true })).includes(listTemplateId),
    t("You can't make a list from this template."),
  );
};
