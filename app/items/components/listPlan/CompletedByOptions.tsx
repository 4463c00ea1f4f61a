/*
 * Shows who is to do a list and lets that be changed in a drawer. The parent holds the choice;
 * this row reports only its kind, not which person or roles are meant.
 */
import { usePromisePortal } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "./ListConfigurationItem";
import type { Recipients } from "./recipients";

type Choice = Recipients["choice"];

interface Props {
  readonly selected: Choice;
  readonly onChange: (choice: Choice) => void;
}

/** A row that chooses who is to do a list. Without a choice anybody can. */
export const CompletedByOptions = ({ selected, onChange }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const title = t("Assigned to");
  // "anybody" is left out because it is the state without a choice: the description falls back to
  // it when no option matches, and clearing the row, possible only while something else is chosen,
  // returns to it.
  const options = [
    { value: "specificPerson", label: t("Specific person") },
    { value: "specificRoles", label: t("Specific roles") },
    { value: "onlyMe", label: t("Only me") },
  ] as const;
  const choose = async () => {
    const { data: choice } = await showPortalAsync(SingleSelectDrawer<Choice>, {
      title,
      closeIcon: "arrow-left",
      options,
      selected,
    });
    if (choice) onChange(choice.value);
  };
  return (
    <ListConfigurationItem
      title={title}
      icon="account-multiple-outline"
      description={options.find(({ value }) => value === selected)?.label ?? t("Anybody")}
      onPress={() => void choose()}
      onClear={selected === "anybody" ? undefined : () => onChange("anybody")}
    />
  );
};
