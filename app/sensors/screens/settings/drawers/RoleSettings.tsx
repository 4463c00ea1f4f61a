import { usePromisePortal } from "../../../../components";
import { Drawer } from "../../../../components/Drawer";
import type { PopupProps } from "../../../../components/portal/host";
import { t } from "../../../../core/translator";
import type { RoleOption } from "../options/records";
import { ADMIN_GROUPS, type Channel } from "../rules/channels";
import { type CheckboxSection, CheckboxSettings } from "./CheckboxSettings";
import { PeopleInRole } from "./PeopleInRole";

interface Props extends PopupProps {
  readonly title: string;
  readonly channel: Channel;
  readonly roles: readonly RoleOption[];
  /** The ids of roles and the names of groups of administrators. */
  readonly onSave: (selected: readonly string[]) => void;
}

/** Who is told on one way. Groups of administrators can be taken out, but no longer added. */
export const RoleSettings = ({ title, channel, roles, ...popup }: Props) => {
  const { showPortal } = usePromisePortal();
  const groups = ADMIN_GROUPS.filter((group) => channel[group]);
  const groupNames = {
    notifyCompanyAdmins: t("Company Admins"),
    notifyContentGroupAdmins: t("Content Group Admins"),
    notifyLocationAdmins: t("Location Admins"),
  };
  const roleOptions = roles.map(({ id, name, description, people }) => ({
    id,
    label: name,
    description,
    onInfoPress: () => showPortal(PeopleInRole, { title: name, people }),
  }));
  const sections: readonly CheckboxSection[] =
    groups.length === 0
      ? [{ data: roleOptions }]
      : [
          { title: t("Roles to notify"), data: roleOptions },
          {
            title: t("Admins to notify"),
            description: t(
              "Notifying admins will no longer be supported in the future. Please use roles for notifications. You may remove your admin notification selections but you will not be able to add new ones.",
            ),
            data: ADMIN_GROUPS.map((group) => ({
              id: group,
              label: groupNames[group],
              isDisabled: !channel[group],
            })),
          },
        ];
  return (
    <CheckboxSettings
      {...popup}
      header={<Drawer.Header title={title} onClose={popup.requestClose} />}
      sections={sections}
      selected={[...channel.roles.map(({ id }) => id), ...groups]}
    />
  );
};
