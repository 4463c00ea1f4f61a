import { groupBy } from "../../../core/records/groupBy";

interface Listed {
  readonly instanceTitle?: string | null;
  readonly workflowInstance?: object | null;
  /** There are further processes of the same name, so the row tells when this one began. */
  readonly hasNamesakes?: boolean;
}

export const markNamesakes = <List extends Listed>(lists: readonly List[]): readonly List[] => {
  const nameOf = ({ instanceTitle, workflowInstance }: List) => (workflowInstance && instanceTitle) || "";
  const byName = groupBy(lists, nameOf);
  return lists.map((list) => {
    const name = nameOf(list);
    const isAlone = name === "" || byName.get(name)?.length === 1;
    return isAlone ? list : { ...list, hasNamesakes: true };
  });
};
