/*
 * Renders the settings for who is told of a rule's alerts and which checklists go with them. There
 * is one section per notification channel, then one for reminders and one for corrective actions;
 * each opens a drawer whose result goes to `changeRule`. Roles and reminders are both kept in the
 * rule's notifications, and their changes pass `writeChannels` along, while the change of lists
 * goes without it.
 */
import { usePromisePortal } from "../../../../components";
import { t } from "../../../../core/translator";
import { ListTemplateSettings } from "../drawers/ListTemplateSettings";
import { RadioSettings } from "../drawers/RadioSettings";
import { RoleSettings } from "../drawers/RoleSettings";
import { getReminderOptions } from "../options/choices";
import { getAdminGroupNames, getCorrectiveActionsText } from "../options/ruleTexts";
import { setLists, setReminder, setRoles } from "../rules/changes";
import type { Channel, ChannelKind } from "../rules/channels";
import type { Rule } from "../rules/rules";
import { writeChannels } from "../rules/write";
import { useSensorSettingsContext } from "../useSensorSettings";
import { SettingSection } from "./SettingSection";

interface Props {
  readonly rule: Rule;
  readonly isLocked: boolean;
}

/**
 * The object needs a label for each kind of channel; a new kind without one fails the type check
 * here.
 */
const getRolesLabel = (kind: ChannelKind): string =>
  ({ push: t("Push Notifications"), email: t("Email Notifications"), sms: t("Text Messages") })[kind];

/**
 * Roles come first and admin groups after them, all separated by commas. With neither, the joined
 * text is empty, which is falsy, so "None" is shown.
 */
const getRecipientsText = (channel: Channel): string =>
  [...channel.roles.map(({ name }) => name ?? ""), ...getAdminGroupNames(channel)].join(", ") || t("None");

/** The settings for who is told of a rule's alerts, and what has to be done then. */
export const NotificationSettings = ({ rule, isLocked }: Props) => {
  const { showPortal } = usePromisePortal();
  const { changeRule, isSaving, roles } = useSensorSettingsContext();
  // One channel with a reminder is enough to show reminders as on. The setting is a single switch
  // for the whole rule, so it cannot show that channels differ.
  const hasReminders = rule.notifications.some(({ sendReminder }) => sendReminder);
  const reminders = getReminderOptions();
  // Inactive lists are left out of the text and of the drawer's selection. A rule without any
  // lists counts as having an empty selection.
  const lists = (rule.listTemplates ?? []).filter(({ isActive }) => isActive);
  return (
    <>
      {rule.notifications.map((channel) => (
        <SettingSection
          key={channel.kind}
          label={getRolesLabel(channel.kind)}
          value={getRecipientsText(channel)}
          isSaving={isSaving(rule.id, "roles")}
          isDisabled={isLocked}
          onPress={() =>
            showPortal(RoleSettings, {
              title: getRolesLabel(channel.kind),
              channel,
              roles,
              // All channels save under the same name, "roles", so each of their sections shows
              // progress while one is being saved.
              onSave: (chosen) => changeRule(rule, "roles", setRoles(channel, chosen, roles), writeChannels),
            })
          }
        />
      ))}
      <SettingSection
        label={t("Reminders")}
        value={reminders.find(({ value }) => value === hasReminders)?.label ?? ""}
        isSaving={isSaving(rule.id, "reminder")}
        isDisabled={isLocked}
        onPress={() =>
          showPortal(RadioSettings<boolean>, {
            title: t("Reminders"),
            options: reminders,
            value: hasReminders,
            onChoose: (value) => changeRule(rule, "reminder", setReminder(value), writeChannels),
          })
        }
      />
      <SettingSection
        label={t("Corrective Actions")}
        value={getCorrectiveActionsText(lists)}
        isSaving={isSaving(rule.id, "listTemplates")}
        isDisabled={isLocked}
        onPress={() =>
          showPortal(ListTemplateSettings, {
            selected: lists.map(({ id }) => id),
            // Gets the same active lists that the drawer started from, next to the newly chosen
            // ones.
            onSave: (chosen) => changeRule(rule, "listTemplates", setLists(lists, chosen)),
          })
        }
      />
    </>
  );
};
