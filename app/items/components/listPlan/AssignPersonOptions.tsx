/*
 * Shows the assigned person in a row and lets somebody else be chosen in a searchable drawer.
 * `OptionsRow` hands the loaded people to the description and to the press, and the chosen id goes
 * to the parent, which owns the selection.
 */
import { usePromisePortal } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { type Employee, useEmployeesQuery } from "../../../people/EmployeesContext";
import { OptionsRow } from "./OptionsRow";

interface Props {
  /**
   * Null means that nobody is assigned, and the row then reads "None".
   */
  readonly selected: string | null;
  readonly onChange: (personId: string) => void;
}

/** A row that chooses one of the location's people. */
export const AssignPersonOptions = ({ selected, onChange }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const { employees, query } = useEmployeesQuery();
  const title = t("Assigned person");
  const choose = async (people: readonly Employee[]) => {
    const { data: choice } = await showPortalAsync(SingleSelectDrawer<string>, {
      title,
      closeIcon: "arrow-left",
      options: people.map((person) => ({ value: person.id, label: getFullName(person) })),
      selected,
      searchable: true,
    });
    // Without a choice from the drawer nothing is reported, and the person assigned before stays.
    if (choice) onChange(choice.value);
  };
  return (
    <OptionsRow
      title={title}
      icon="account"
      query={query}
      options={employees}
      empty={t("There is nobody to choose.")}
      describe={(people) =>
        selected === null ? t("None") : getFullName(people.find(({ id }) => id === selected))
      }
      onPress={(people) => void choose(people)}
    />
  );
};
