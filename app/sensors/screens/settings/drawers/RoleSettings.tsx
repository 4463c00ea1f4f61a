/*
 * Wraps `CheckboxSettings` to choose the roles, and any administrator groups still in use, that
 * one channel notifies. The channel supplies the initial selection, and the props for saving and
 * closing pass straight through to the checkbox drawer. The info button of a role opens
 * `PeopleInRole` in a portal on top.
 */
import { usePromisePortal } from "../../../../components";
import { Drawer } from "../../../../components/Drawer";
import type { PopupProps } from "../../../../components/portal/host";
import { t } from "../../../../core/translator";
import type { RoleOption } from "../options/records";
import { ADMIN_GROUPS, type Channel, getRecipientIds } from "../rules/channels";
import { type CheckboxSection, CheckboxSettings } from "./CheckboxSettings";
import { PeopleInRole } from "./PeopleInRole";

interface Props extends PopupProps {
  readonly title: string;
  /**
   * Read for the initial selection and to decide which administrator groups are shown and enabled.
   */
  readonly channel: Channel;
  readonly roles: readonly RoleOption[];
  /** Gets ids as `getRecipientIds` gives them. */
  readonly onSave: (selected: readonly string[]) => void;
}

/** Chooses who is told through one channel. Groups of administrators can be removed, but no longer added. */
export const RoleSettings = ({ title, channel, roles, ...popup }: Props) => {
  const { showPortal } = usePromisePortal();
  // One active group is enough to show the whole section. With none, the drawer lists roles alone.
  const hasGroups = ADMIN_GROUPS.some((group) => channel[group]);
  const groupNames = {
    notifyCompanyAdmins: t("Company Admins"),
    notifyContentGroupAdmins: t("Content Group Admins"),
    notifyLocationAdmins: t("Location Admins"),
  };
  // The row's `id` is the role's id, while a group's row uses its field name in the channel, so
  // both kinds fit in one list of selected ids.
  const roleOptions = roles.map(({ id, name, description, people }) => ({
    id,
    label: name,
    description,
    // Gets the people already loaded with the role, so nothing is fetched when it opens.
    onInfoPress: () => showPortal(PeopleInRole, { title: name, people }),
  }));
  // A group is disabled by what the channel holds, not by the current ticks. One that was on can
  // thus be unticked and ticked again before saving, while one that was off stays locked.
  const sections: readonly CheckboxSection[] = hasGroups
    ? [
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
      ]
    : [{ data: roleOptions }];
  return (
    <CheckboxSettings
      {...popup}
      header={<Drawer.Header title={title} onClose={popup.requestClose} />}
      sections={sections}
      selected={getRecipientIds(channel)}
    />
  );
};
