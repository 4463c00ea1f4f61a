import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Button, Divider, Text } from "../../../components";
import { RadioButtons } from "../../../components/RadioButtons";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { checkTimes } from "../../../items/components/listPlan/checkTimes";
import { ListTimes } from "../../../items/components/listPlan/ListTimes";
import { getAbsoluteTime } from "../../../items/components/listPlan/moment";
import { NamedRecipients } from "../../../items/components/listPlan/NamedRecipients";
import { hasRecipient, type Recipients } from "../../../items/components/listPlan/recipients";
import type { DraftNotifications, ListDraft } from "./listDraft";
import { NotificationSelector } from "./NotificationSelector";
import { useCreateList } from "./useCreateList";

interface Props {
  readonly draft: ListDraft;
  readonly onChange: (changes: (draft: ListDraft) => Partial<ListDraft>) => void;
}

/** Whether the people who were chosen are really told. If not, the person reads what is missing. */
const checkNotifications = (draft: DraftNotifications): boolean => {
  const missing = [
    draft.notificationMethods.length === 0 && t("Notification Type"),
    draft.notificationTypes.length === 0 && t("Notification Trigger"),
  ].filter(Boolean);
  if (draft.notificationRoles.length === 0 || missing.length === 0) return true;
  SnackbarManager.show(t("Unable to save. Complete required fields."), { description: missing.join(", ") });
  return false;
};

/** For whom a new list is, and when. */
export const ListSummary = ({ draft, onChange }: Props) => {
  const { items, recipients, deadline, expire } = draft;
  const [openedAt] = useState(nowInSeconds);
  const displayTimestamp = draft.displayTimestamp ?? openedAt;
  const { createList, isSaving } = useCreateList(draft, displayTimestamp);
  const assign = (changes: Partial<Recipients>) =>
    onChange((current) => ({ recipients: { ...current.recipients, ...changes } }));
  const save = () => {
    const times = {
      displayTimestamp,
      deadlineTimestamp: getAbsoluteTime(deadline, displayTimestamp),
      expireTimestamp: getAbsoluteTime(expire, displayTimestamp),
    };
    if (checkTimes(times, Math.max(displayTimestamp, nowInSeconds())) && checkNotifications(draft))
      void createList();
  };
  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
        <Text variant="subtitle1" style={styles.count}>
          {t({ one: "1 item", other: "%{count} items" }, { count: items.length })}
        </Text>
        <Divider />
        <View style={styles.recipients}>
          <Text variant="subtitle1" style={styles.title}>
            {t("Assigned to")}
          </Text>
          <RadioButtons<Recipients["choice"]>
            accessibilityLabel={t("Assigned to")}
            data={[
              { value: "anybody", label: t("Anybody") },
              { value: "onlyMe", label: t("Only Myself") },
              { value: "specificPerson", label: t("Specific person") },
              { value: "specificRoles", label: t("Specific roles") },
            ]}
            value={recipients.choice}
            onValueChange={(choice) => assign({ choice })}
          />
        </View>
        <Divider />
        <NamedRecipients recipients={recipients} onChange={assign} />
        <ListTimes
          times={{ displayTimestamp, deadline, expire }}
          onChange={(changes) => onChange(() => changes)}
        />
        <NotificationSelector notifications={draft} onChange={(changes) => onChange(() => changes)} />
      </ScrollView>
      <Divider />
      <View style={styles.actions}>
        <Button
          size="large"
          disabled={!hasRecipient(recipients) || isSaving}
          loading={isSaving}
          onPress={save}
        >
          {t("Create list")}
        </Button>
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  list: { flex: 1 },
  count: { padding: 16 },
  recipients: { paddingTop: 16 },
  title: { paddingHorizontal: 16 },
  actions: { flexDirection: "row", justifyContent: "flex-end", padding: 12 },
});
