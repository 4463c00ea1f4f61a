import type { State } from "../core/store/state";
import { PersonContactInfoVisibility } from "../database/entities/company";
import { selectLoggedInPersonRoles } from "../state/auth/personAuth";
import { selectShowPersonContactInfo } from "../state/settings/selectors";

type Roles = readonly { readonly id: string }[] | null | undefined;

const doPersonRolesOverlap = (rolesA: Roles, rolesB: Roles): boolean =>
  rolesA?.some(({ id }) => rolesB?.some((other) => other.id === id)) ?? false;

/** People may change their own record. `override` is true for those who may change all records. */
export const isPersonReadOnly = (
  idA: string | null | undefined,
  override: boolean,
  idB: string | null | undefined,
): boolean => !override && (!idA || idA !== idB);

/** Whether the signed-in person may see the phone number and e-mail address of a coworker. */
export const selectIsContactInfoShown = (state: State, coworker: { readonly roles?: Roles }): boolean => {
  const visibility = selectShowPersonContactInfo(state);
  return (
    visibility === PersonContactInfoVisibility.LOCATION_INFO ||
    (visibility === PersonContactInfoVisibility.SAME_ROLE_INFO &&
      doPersonRolesOverlap(coworker.roles, selectLoggedInPersonRoles(state)))
  );
};
