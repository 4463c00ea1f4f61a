/*
 * Shows who a list is assigned to, and lets the user choose somebody else or clear the choice. The
 * row keeps no state of its own: the assigned id comes in as a prop, and a change goes out through
 * onChange, with null for nobody. A press narrows the people from the Relay fragment to those with
 * a fitting role, sorts them and offers them in a drawer.
 */
import { graphql, useFragment } from "react-relay";
import { usePromisePortal } from "../../../components";
import { SectionalSelectDrawer } from "../../../components/SelectDrawer";
import { getComparator } from "../../../core/records/comparator";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import type {
  AssignedToRow_people$data,
  AssignedToRow_people$key,
} from "./__generated__/AssignedToRow_people.graphql";

export interface Role {
  readonly id: string;
  readonly name?: string | null;
}

const fragment = graphql`
  fragment AssignedToRow_people on Person @relay(plural: true) {
    id
    firstName
    lastName
    roles {
      id
    }
  }
`;

interface Props {
  readonly people: AssignedToRow_people$key;
  /** The roles whose people may do the list. With none, everybody may. */
  readonly roles: readonly Role[];
  readonly assignedPersonId: string | null;
  readonly onChange: (personId: string | null) => void;
}

/**
 * The later sort decides, and the earlier one only settles ties, because sorting is stable: people
 * are ordered by first name, and two with the same first name by last name. A person whose roles
 * are null is left out as soon as any role is asked for.
 */
const getAssignable = (people: AssignedToRow_people$data, roles: readonly Role[]) => {
  const allowed = new Set(roles.map(({ id }) => id));
  return people
    .filter((person) => allowed.size === 0 || person.roles?.some(({ id }) => allowed.has(id)))
    .toSorted(getComparator(({ lastName }) => lastName))
    .toSorted(getComparator(({ firstName }) => firstName));
};

/**
 * The name shown is looked up among all people and not just the assignable ones, so somebody who
 * no longer has a fitting role is still named.
 */
export const AssignedToRow = ({ roles, assignedPersonId, onChange, ...props }: Props) => {
  // After the form was out of sight, some may be missing until they are read again.
  const people = useFragment(fragment, props.people).filter(Boolean);
  const { showPortalAsync } = usePromisePortal();
  const choose = async () => {
    const options = getAssignable(people, roles).map((person) => ({
      value: person.id,
      label: getFullName(person),
    }));
    const title = roles.map(({ name }) => name).join(", ") || t("People");
    const { data: choice } = await showPortalAsync(SectionalSelectDrawer<string>, {
      title: t("Assign to..."),
      sections: [{ title, data: options }],
      selected: assignedPersonId,
      searchable: true,
    });
    // A result without data leaves the assignment as it was. Only onClear takes it away.
    if (choice) onChange(choice.value);
  };
  return (
    <ListConfigurationItem
      title={t("Assigned to")}
      description={getFullName(people.find(({ id }) => id === assignedPersonId))}
      icon="account"
      onPress={() => void choose()}
      onClear={assignedPersonId === null ? undefined : () => onChange(null)}
    />
  );
};
