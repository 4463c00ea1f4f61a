import { usePromisePortal } from "../../../components";
import { SectionalSelectDrawer } from "../../../components/SelectDrawer";
import { getComparator } from "../../../core/records/comparator";
import { getFullName, type Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";

export interface Role {
  readonly id: string;
  readonly name?: string | null;
}

export interface ListPerson extends Named {
  readonly id: string;
  readonly roles?: readonly Pick<Role, "id">[] | null;
}

interface Props {
  readonly people: readonly ListPerson[];
  /** Only their people can do the list. None means that everybody can. */
  readonly roles: readonly Role[];
  readonly assignedPersonId: string | null;
  readonly onChange: (personId: string | null) => void;
}

const getAssignable = (people: readonly ListPerson[], roles: readonly Role[]): readonly ListPerson[] => {
  const allowed = new Set(roles.map(({ id }) => id));
  return people
    .filter((person) => allowed.size === 0 || person.roles?.some(({ id }) => allowed.has(id)))
    .toSorted(getComparator(({ lastName }) => lastName))
    .toSorted(getComparator(({ firstName }) => firstName));
};

/** Who does a list. */
export const AssignedToRow = ({ people, roles, assignedPersonId, onChange }: Props) => {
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
