import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Checkbox, Text } from "../../../components";
import { t } from "../../../core/translator";
import { AssignRoleOptions } from "../../../items/components/listPlan/AssignRoleOptions";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import { useRoles } from "../../../items/components/listPlan/useRoles";
import {
  type DraftNotifications,
  defaultNotificationState,
  type NotificationMethod,
  type NotificationType,
} from "./listDraft";

interface Props {
  readonly notifications: DraftNotifications;
  readonly onChange: (changes: Partial<DraftNotifications>) => void;
}

const buildNotificationTriggerOptions = () =>
  [
    { value: "LIST_DISPLAYED", label: t("List is displayed") },
    { value: "LIST_OVERDUE", label: t("List is overdue") },
    { value: "LIST_COMPLETED", label: t("List is complete") },
  ] as const;

const buildSendNotificationOptions = () =>
  [
    { value: "SMS", label: t("Text Message") },
    { value: "EMAIL", label: t("Email") },
  ] as const;

/** Who is notified of the list, how, and at which events. */
export const NotificationSelector = ({ notifications, onChange }: Props) => {
  const { notificationRoles, notificationMethods, notificationTypes } = notifications;
  const { roles } = useRoles();
  const names = notificationRoles.flatMap((id) => roles?.find((role) => role.id === id)?.name ?? []);
  const chosen = [notificationRoles, notificationMethods, notificationTypes].filter(
    ({ length }) => length > 0,
  );
  const isComplete = chosen.length === 3;
  const isHalf = chosen.length > 0 && !isComplete;
  const [isOpen, setIsOpen] = useState(isHalf);
  return (
    <ListConfigurationItem
      title={t("Notification (Optional)")}
      description={names.join(",") || t("No Notification")}
      icon="bell"
      isOpen={isOpen}
      // An incomplete choice can't be closed, or it would be overlooked.
      onPress={() => setIsOpen(!isOpen || isHalf)}
    >
      <AssignRoleOptions
        label={t("Select Role")}
        selected={notificationRoles}
        onChange={(ids) => onChange({ notificationRoles: ids })}
      />
      <Choices<NotificationMethod>
        title={t("Notification Type")}
        options={buildSendNotificationOptions()}
        selected={notificationMethods}
        onChange={(methods) => onChange({ notificationMethods: methods })}
      />
      <Choices<NotificationType>
        title={t("Notification Trigger")}
        options={buildNotificationTriggerOptions()}
        selected={notificationTypes}
        onChange={(types) => onChange({ notificationTypes: types })}
      />
      <View style={styles.actions}>
        <Button
          asLink
          onPress={() => {
            onChange(defaultNotificationState);
            setIsOpen(false);
          }}
        >
          {t("No Notification")}
        </Button>
        <Button asLink disabled={!isComplete} onPress={() => setIsOpen(false)}>
          {t("Set")}
        </Button>
      </View>
    </ListConfigurationItem>
  );
};

interface ChoicesProps<Value extends string> {
  readonly title: string;
  readonly options: readonly { readonly value: Value; readonly label: string }[];
  readonly selected: readonly Value[];
  readonly onChange: (selected: readonly Value[]) => void;
}

const Choices = <Value extends string>({ title, options, selected, onChange }: ChoicesProps<Value>) => (
  <View role="group" aria-label={title} style={styles.choices}>
    <Text variant="subtitle2">{title}</Text>
    {options.map(({ value, label }) => (
      <Checkbox
        key={value}
        label={label}
        value={selected.includes(value)}
        onValueChange={(isOn) =>
          onChange(isOn ? [...selected, value] : selected.filter((other) => other !== value))
        }
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  choices: { paddingTop: 12, paddingHorizontal: 16 },
  actions: { flexDirection: "row", justifyContent: "flex-end", gap: 8, padding: 8 },
});
