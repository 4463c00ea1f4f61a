import { useEnsureRight } from "../../auth/useEnsureRight";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { selectCanManageList } from "../../items/state/lists";
import { selectIsDeviceAdmin, selectIsLocationAdminAndUp } from "../../state/auth/personAuth";
import { readManageableIds } from "../tasks/listSagas";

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
