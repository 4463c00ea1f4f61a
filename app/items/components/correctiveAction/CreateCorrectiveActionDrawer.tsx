import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import {
  Button,
  Divider,
  ListItem,
  type PopupProps,
  Text,
  TextInput,
  useAppTheme,
  usePromisePortal,
} from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { RadioButtons } from "../../../components/RadioButtons";
import { MultiSelectDrawer } from "../../../components/SelectDrawer";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { useEmployees } from "../../../people/EmployeesContext";
import { EmployeeSelectorContainer } from "../itemParts/EmployeeSelectorContainer";
import type { buttons_configureFollowUpCorrectiveActionMutation as Mutation } from "./__generated__/buttons_configureFollowUpCorrectiveActionMutation.graphql";
import type { CreateCorrectiveActionDrawerQuery as Query } from "./__generated__/CreateCorrectiveActionDrawerQuery.graphql";
import { buildListData, isWritten, type Plan, type Recipients } from "./followUpPlan";
import { MomentRow } from "./MomentRow";

const rolesQuery = graphql`
  query CreateCorrectiveActionDrawerQuery($mode: ModeInput!) {
    roles(mode: $mode) {
      id
      name
    }
  }
`;
type Roles = NonNullable<Query["response"]["roles"]>;

interface Props extends PopupProps<Mutation["variables"]["input"]["listData"]> {
  readonly itemResultId: string;
  /** What the item asked that needs a follow-up, and the list in which it did. */
  readonly itemTemplateText: string;
  readonly itemTemplateParentId?: string | null;
  readonly listInstanceTitle: string;
}

/** Plans the list that an answer calls for: what is to be done, by whom and until when. */
export const CreateCorrectiveActionDrawer = ({
  itemTemplateText,
  listInstanceTitle,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { colors } = useAppTheme();
  const [plan, setPlan] = useState<Plan>({
    title: itemTemplateText,
    tasks: [""],
    recipients: "everybody",
    roleIds: [],
    notified: [],
  });
  const [isTried, setIsTried] = useState(false);
  const change = (changes: Partial<Plan>) => setPlan((current) => ({ ...current, ...changes }));
  const hasTask = plan.tasks.some(isWritten);
  const hasRecipient =
    (plan.recipients !== "person" || plan.personId !== undefined) &&
    (plan.recipients !== "roles" || plan.roleIds.length > 0);
  const save = () => {
    setIsTried(true);
    if (isWritten(plan.title) && hasTask && hasRecipient) complete(buildListData(plan));
  };
  return (
    // A touch beside it takes nothing away that somebody wrote.
    <Drawer visible={open} onClose={cancel} canClose={async () => !hasTask} disableGestures={hasTask}>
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
          <MomentRow
            title={t("Display")}
            value={plan.display}
            none={t("Now")}
            onChange={(display) => change({ display })}
          />
          <MomentRow
            title={t("Due")}
            value={plan.due}
            none={t("Never")}
            onChange={(due) => change({ due })}
          />
        </View>
        <RecipientOptions plan={plan} onChange={change} isIncomplete={isTried && !hasRecipient} />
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

/** One field for each thing to do, and always an empty one more. */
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

interface RecipientProps {
  readonly plan: Plan;
  readonly onChange: (changes: Partial<Plan>) => void;
  readonly isIncomplete: boolean;
}

const RecipientOptions = ({ plan, onChange, isIncomplete }: RecipientProps) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const person = useEmployees()?.find(({ id }) => id === plan.personId);
  return (
    <View style={styles.rows}>
      <Text variant="subtitle1" style={styles.beside}>
        {t("Assigned to")}
      </Text>
      <RadioButtons<Recipients>
        accessibilityLabel={t("Assigned to")}
        data={[
          { value: "everybody", label: t("Everybody") },
          { value: "person", label: t("Specific person") },
          { value: "roles", label: t("Specific roles") },
          { value: "me", label: t("Only me") },
        ]}
        value={plan.recipients}
        onValueChange={(recipients) => onChange({ recipients })}
      />
      {plan.recipients === "person" && (
        <ListItem
          title={t("Assigned person")}
          description={person ? getFullName(person) : t("None")}
          onPress={() =>
            showPortal(EmployeeSelectorContainer, {
              onChange: ({ value }) => onChange({ personId: value }),
            })
          }
        />
      )}
      {plan.recipients === "roles" && (
        <RolesRow title={t("Roles")} selected={plan.roleIds} onChange={(roleIds) => onChange({ roleIds })} />
      )}
      {isIncomplete && (
        <Text role="alert" variant="body2" style={[styles.beside, { color: colors.error }]}>
          {t("Choose who is to do it.")}
        </Text>
      )}
      {plan.due !== undefined && (
        <RolesRow
          title={t("Tell when it is overdue")}
          selected={plan.notified}
          onChange={(notified) => onChange({ notified })}
        />
      )}
    </View>
  );
};

interface RolesProps {
  readonly title: string;
  readonly selected: readonly string[];
  readonly onChange: (roleIds: readonly string[]) => void;
}

const RolesRow = ({ title, selected, onChange }: RolesProps) => {
  const { showPortalAsync } = usePromisePortal();
  const query = useLiveQuery<Query>(rolesQuery, {});
  const choose = async (roles: Roles) => {
    const { data: chosen } = await showPortalAsync(MultiSelectDrawer<Roles[number]>, {
      title,
      items: roles,
      selected,
      idExtractor: ({ id }) => id,
      labelExtractor: ({ name }) => name ?? "",
    });
    if (chosen) onChange(chosen);
  };
  const row = (description: string, onPress?: () => void) => (
    <ListItem title={title} description={description} onPress={onPress} />
  );
  return (
    <QueryState
      query={query}
      data={query.data?.roles}
      empty={row(t("There are no roles."))}
      loading={row("")}
      failed={row(t("Could not be read. Try again."), query.retry)}
    >
      {(roles) => {
        const names = roles.filter(({ id }) => selected.includes(id)).map(({ name }) => name);
        return row(names.join(", ") || t("None"), () => void choose(roles));
      }}
    </QueryState>
  );
};

const styles = StyleSheet.create({
  tasks: { gap: 12 },
  // Rows bring their own margins and are pressed over the whole width.
  rows: { marginHorizontal: -16 },
  beside: { marginHorizontal: 16 },
});
