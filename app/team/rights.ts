import type { State } from "../core/store/state";
import { isPersonReadOnly } from "../people/access";
import { EDIT_PERSON, type PersonRights } from "../state/auth/permissions";
import {
  currentUserHasPermission,
  selectAuthedPersonId,
  selectIsDeviceAdmin,
  selectIsLocationAdminAndUp,
  selectPersonRights,
} from "../state/auth/personAuth";

// Rights of the signed-in person on somebody's record. Screens check them to offer actions, and again at each save.

interface Shown {
  /** Global id. */
  readonly id: string;
  readonly isCompanyAdmin?: boolean | null;
  readonly isContentGroupAdmin?: boolean | null;
}

/** Also needed for one's own roles, although everybody may change the rest of their own record. */
export const selectMayChangeRoles = (state: State): boolean => currentUserHasPermission(state, EDIT_PERSON);

export const selectMayEdit = (state: State, { id }: Shown): boolean =>
  !isPersonReadOnly(selectAuthedPersonId(state), selectMayChangeRoles(state), id);

export const selectMayTakePhoto = (state: State, { id }: Shown): boolean =>
  selectIsDeviceAdmin(state) || selectIsLocationAdminAndUp(state) || selectAuthedPersonId(state) === id;

type Viewer = Pick<PersonRights, "isCompanyAdmin" | "isContentGroupAdmin" | "isLocationAdmin">;

/** People can delete neither themselves nor anybody with higher rights. */
export const hideDeleteOption = (
  viewer: Viewer,
  person: Shown,
  authedPersonId: string | null | undefined,
): boolean => {
  const isCompanyLevel = viewer.isCompanyAdmin || viewer.isContentGroupAdmin;
  if (person.id === authedPersonId) return true;
  if (person.isCompanyAdmin && !viewer.isCompanyAdmin) return true;
  if (person.isContentGroupAdmin && !isCompanyLevel) return true;
  return !isCompanyLevel && !viewer.isLocationAdmin;
};

export const selectMayDelete = (state: State, person: Shown): boolean =>
  !hideDeleteOption(selectPersonRights(state), person, selectAuthedPersonId(state));

/** Whoever knows a PIN can sign in with it, and then do all that its person may. So it needs rights as high as theirs. */
export const selectMayKnowPin = (state: State, person: Shown): boolean =>
  selectAuthedPersonId(state) === person.id || selectMayDelete(state, person);

/** Whoever has one of the other rights may also change the name. */
export const selectMayRename = (state: State, person: Shown): boolean =>
  [selectMayEdit, selectMayTakePhoto, selectMayDelete].some((mayDo) => mayDo(state, person));
