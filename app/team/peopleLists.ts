import type { RecordProxy, RecordSourceSelectorProxy } from "relay-runtime";
import { getCurrentModeInput } from "../graphql/client";
import { employeesVariables } from "../people/EmployeesContext";

/** Whoever has lost their last role can only be given another one where everybody is listed. */
export const rosterVariables = { filter: { includePersonsWithNoRole: true } };

type People = readonly RecordProxy[];

/** Lists on screen follow the database only when writing has paused, and nobody waits that long to see what they did. */
const changeLists = (store: RecordSourceSelectorProxy, change: (people: People) => People): void => {
  const mode = getCurrentModeInput();
  const lists = [
    { mode, ...rosterVariables },
    { mode, sortOrder: employeesVariables.order },
  ];
  for (const list of lists) {
    const people = store.getRoot().getLinkedRecords("people", list);
    if (people) store.getRoot().setLinkedRecords([...change(people)], "people", list);
  }
};

export const createPersonUpdater = (store: RecordSourceSelectorProxy): void => {
  const person = store.getRootField("createPerson")?.getLinkedRecord("person");
  if (person) changeLists(store, (people) => [...people, person]);
};

export const deletePersonUpdater = (store: RecordSourceSelectorProxy): void => {
  const id = store.getRootField("updatePerson")?.getLinkedRecord("person")?.getDataID();
  changeLists(store, (people) => people.filter((person) => person.getDataID() !== id));
};
