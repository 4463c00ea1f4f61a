/*
 * Lets somebody pick several people from a searchable list, in a drawer that is opened as a popup.
 * As long as there are no employees to list, a plain drawer under the same title shows the state
 * of their query.
 */
import type { PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { MultiSelectDrawer } from "../../../components/SelectDrawer";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { type Employee, useEmployeesQuery } from "../../../people/EmployeesContext";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";

interface Props extends PopupProps<readonly string[]> {
  readonly title: string;
}

/** Lets a manager choose people of the location. Completes with their ids. */
export const EmployeeSelectDrawer = ({ title, ...popup }: Props) => {
  const { employees, query } = useEmployeesQuery();
  const { open, cancel, requestClose } = popup;
  // Only a missing list stops here. An empty one is an answer and goes on to the selection below.
  if (!employees) {
    return (
      <Drawer visible={open} onClose={cancel}>
        <Drawer.Header title={title} onClose={requestClose} />
        <QueryState query={query} data={employees} failed={<SomethingWentWrong />} />
      </Drawer>
    );
  }
  // The popup's props are passed on whole, so this drawer settles the same popup. It starts with
  // nobody chosen each time.
  return (
    <MultiSelectDrawer<Employee>
      {...popup}
      items={employees}
      selected={[]}
      title={title}
      buttonText={t("Apply")}
      openSearchInitially
      idExtractor={({ id }) => id}
      labelExtractor={getFullName}
    />
  );
};
