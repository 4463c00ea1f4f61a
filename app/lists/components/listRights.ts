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

/** The right to edit or delete a list, or to end one that is not done. */
export const selectCanEndList = (state: State, listTemplateId: string): boolean =>
  selectIsDeviceAdmin(state) ||
  selectIsLocationAdminAndUp(state) ||
  selectCanManageList(state, listTemplateId);

export const useEnsureCanEndList = (listTemplateId: string): (() => Promise<boolean>) =>
  useEnsureRight(
    async (state) =>
      selectCanEndList(state, listTemplateId) ||
      // The store learns these ids only some time after a sign-in, so they are read here once more.
      Boolean((await readManageableIds())?.includes(listTemplateId)),
    t("Only a manager can do this."),
  );

/** State of the route that offers somebody a further list after a submission. That person may make it in any case. */
export interface OfferedList {
  readonly offeredTo: string | null;
}

/** Asks for the right to make a list from a template, since others can get to the form with the way back. */
export const useEnsureCanMakeList = (listTemplateId: string): (() => Promise<boolean>) => {
  const offered = useLocation().state as OfferedList | undefined;
  return useEnsureRight(
    async (state) =>
      (offered !== undefined && offered.offeredTo === selectAuthedPersonId(state)) ||
      (await readTemplateIds({ allowsForOnTheFlyListInstances: true })).includes(listTemplateId),
    t("You can't make a list from this template."),
  );
};
