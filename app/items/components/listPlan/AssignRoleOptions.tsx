/*
 * Shows the chosen roles in a row and lets them be changed in a drawer, whose result replaces the
 * whole selection held by the parent.
 */
import { usePromisePortal } from "../../../components";
import { MultiSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { OptionsRow } from "./OptionsRow";
import { type Role, useRoles } from "./useRoles";

interface Props {
  readonly label: string;
  readonly selected: readonly string[];
  readonly onChange: (roleIds: readonly string[]) => void;
}

/** A row that chooses some of the location's roles. */
export const AssignRoleOptions = ({ label, selected, onChange }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const { roles, query } = useRoles();
  const choose = async (items: readonly Role[]) => {
    const { data: chosen } = await showPortalAsync(MultiSelectDrawer<Role>, {
      title: label,
      items,
      selected,
      idExtractor: ({ id }) => id,
      labelExtractor: ({ name }) => name ?? "",
    });
    // An empty array is truthy, so unticking every role is reported too; only a missing result
    // leaves the selection alone.
    if (chosen) onChange(chosen);
  };
  return (
    <OptionsRow
      title={label}
      icon="account-group"
      query={query}
      options={roles}
      empty={t("There are no roles.")}
      describe={(all) => {
        // Names follow the order of the loaded roles, not that of the selection. Ids without a
        // loaded role drop out, and an empty text becomes "None".
        const names = all.filter(({ id }) => selected.includes(id)).map(({ name }) => name);
        return names.join(", ") || t("None");
      }}
      onPress={(all) => void choose(all)}
    />
  );
};
