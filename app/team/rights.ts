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

// What whoever is signed in may do with the record of a person: asked for what a screen offers, and again at each save.

interface Shown {
  /** Global id. */
  readonly id: string;
  readonly isCompanyAdmin?: boolean | null;
  readonly isContentGroupAdmin?: boolean | null;
}

/** Nobody gives roles to themselves. */
export const selectMayChangeRoles = (state: State): boolean => currentUserHasPermission(state, EDIT_PERSON);

export const selectMayEdit = (state: State, { id }: Shown): boolean =>
  !isPersonReadOnly(selectAuthedPersonId(state), selectMayChangeRoles(state), id);

export const selectMayTakePhoto = (state: State, { id }: Shown): boolean =>
  selectIsDeviceAdmin(state) || selectIsLocationAdminAndUp(state) || selectAuthedPersonId(state) === id;

type Viewer = Pick<PersonRights, "isCompanyAdmin" | "isContentGroupAdmin" | "isLocationAdmin">;

/** Nobody deletes themselves, or somebody who is above them. */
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

/** It comes with any of the others. */
export const selectMayRename = (state: State, person: Shown): boolean =>
  [selectMayEdit, selectMayTakePhoto, selectMayDelete].some((mayDo) => mayDo(state, person));
