import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Divider, type PopupProps, Text, TextInput, useAppTheme } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { useUnsaved } from "../../../components/useUnsaved";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { AssignRoleOptions } from "../listPlan/AssignRoleOptions";
import { checkTimes } from "../listPlan/checkTimes";
import { CompletedByOptions } from "../listPlan/CompletedByOptions";
import { ListTimes } from "../listPlan/ListTimes";
import { NamedRecipients } from "../listPlan/NamedRecipients";
import { ANYBODY, hasRecipient, type Recipients } from "../listPlan/recipients";
import type { buttons_configureFollowUpCorrectiveActionMutation as Mutation } from "./__generated__/buttons_configureFollowUpCorrectiveActionMutation.graphql";
import { buildListData, isWritten, type Plan } from "./followUpPlan";

interface Props extends PopupProps<Mutation["variables"]["input"]["listData"]> {
  /** The question whose answer needs a follow-up, and the list in which it stands. */
  readonly itemTemplateText: string;
  readonly listInstanceTitle: string;
}

/** The form for the list that an answer calls for: what is to be done, by whom and until when. */
export const CreateCorrectiveActionDrawer = ({
  itemTemplateText,
  listInstanceTitle,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { colors } = useAppTheme();
  const [first] = useState<Plan>(() => ({
    title: itemTemplateText,
    tasks: [""],
    displayTimestamp: nowInSeconds(),
    deadline: null,
    recipients: ANYBODY,
    notified: [],
  }));
  const [plan, setPlan] = useState(first);
  const [isTried, setIsTried] = useState(false);
  const change = (changes: Partial<Plan>) => setPlan((current) => ({ ...current, ...changes }));
  const hasTask = plan.tasks.some(isWritten);
  const { recipients, displayTimestamp, deadline } = plan;
  const assign = (changes: Partial<Recipients>) =>
    setPlan((current) => ({ ...current, recipients: { ...current.recipients, ...changes } }));
  const save = () => {
    setIsTried(true);
    const isWhole = isWritten(plan.title) && hasTask && hasRecipient(recipients);
    const list = buildListData(plan);
    if (isWhole && checkTimes(list)) complete(list);
  };
  useUnsaved(!isDeepEqual(plan, first));
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Plan a follow-up")} onClose={requestClose} />
      <Divider />
      <Drawer.Content>
        <Text variant="body2" style={{ color: colors.textMuted }}>
          {listInstanceTitle}
        </Text>
        <TextInput
          label={t("Title")}
          value={plan.title}
          onChangeText={(title) => change({ title })}
          error={isTried && !isWritten(plan.title) ? t("The list needs a title.") : null}
        />
        <Tasks
          tasks={plan.tasks}
          onChange={(tasks) => change({ tasks })}
          error={isTried && !hasTask ? t("Write down at least one thing to do.") : null}
        />
        <View style={styles.rows}>
          <ListTimes times={{ displayTimestamp, deadline }} onChange={change} />
          <CompletedByOptions selected={recipients.choice} onChange={(choice) => assign({ choice })} />
          <NamedRecipients recipients={recipients} onChange={assign} />
          {isTried && !hasRecipient(recipients) && (
            <Text role="alert" variant="body2" style={[styles.beside, { color: colors.error }]}>
              {t("Choose who is to do it.")}
            </Text>
          )}
          {deadline !== null && (
            <AssignRoleOptions
              label={t("Tell when it is overdue")}
              selected={plan.notified}
              onChange={(notified) => change({ notified })}
            />
          )}
        </View>
      </Drawer.Content>
      <Drawer.Footer>
        <Button size="large" onPress={save}>
          {t("Save")}
        </Button>
      </Drawer.Footer>
    </Drawer>
  );
};

interface TasksProps {
  readonly tasks: readonly string[];
  readonly onChange: (tasks: readonly string[]) => void;
  readonly error: string | null;
}

/** One field for each task, followed by an empty one. */
const Tasks = ({ tasks, onChange, error }: TasksProps) => (
  <View style={styles.tasks}>
    {tasks.map((task, at) => (
      <TextInput
        key={at}
        label={t("To do %{number}", { number: at + 1 })}
        value={task}
        onChangeText={(text) => {
          const written = tasks.with(at, text);
          onChange(isWritten(written.at(-1) ?? "") ? [...written, ""] : written);
        }}
        error={at === 0 ? error : null}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  tasks: { gap: 12 },
  // Rows bring their own margins and are pressed over the whole width.
  rows: { marginHorizontal: -16 },
  beside: { marginHorizontal: 16 },
});
