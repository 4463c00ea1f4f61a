/*
 * Shows the roles of a person as one row that opens a drawer to choose them. The row gets its text
 * from the ids in `value`. A choice in the drawer goes through `applyChoice` to `onChange`, and
 * the row itself keeps no state.
 */
import { usePromisePortal } from "../../components";
import { MultiSelectDrawer } from "../../components/SelectDrawer";
import { useStable } from "../../components/useStable";
import { applyChoice } from "../../core/records/applyChoice";
import { getComparator } from "../../core/records/comparator";
import { t } from "../../core/translator";
import { Item } from "./Item";
import type { Role } from "./types";

interface Props {
  /** Ids of the roles. */
  readonly value: readonly string[];
  readonly onChange: (roleIds: readonly string[]) => void;
  readonly roles: readonly Role[];
  readonly disabled?: boolean;
  readonly error?: string | null;
}

const getName = ({ name }: Role): string => name ?? "";

export const RolesOption = ({ value, onChange, roles, ...rest }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const title = t("Roles");
  const choose = useStable((before: readonly string[], chosen: readonly string[]) =>
    onChange(applyChoice(before, chosen, value)),
  );
  const openRoles = async () => {
    const { data } = await showPortalAsync(MultiSelectDrawer<Role>, {
      title,
      items: roles.toSorted(getComparator(getName)),
      idExtractor: ({ id }) => id,
      labelExtractor: getName,
      selected: value,
    });
    // `value` is still that of the render in which the row was pressed. An empty choice is a
    // truthy array, so unchoosing all roles is passed on too.
    if (data) choose(value, data);
  };
  // Names follow the order of `roles`; an id without a role adds none.
  const names = roles.filter(({ id }) => value.includes(id)).map(getName);
  return (
    <Item
      {...rest}
      title={title}
      description={value.length === 0 ? t("None") : names.join(", ")}
      onPress={() => void openRoles()}
    />
  );
};
