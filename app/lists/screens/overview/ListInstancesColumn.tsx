/*
 * Draws the column when there are lists: namesakes are marked, the lists are grouped under
 * headings, and LazyList shows the rows. Around them stand a choice of user in manage mode, a hint
 * at locked lists for somebody not signed in, and, except in the history, the button to create a
 * list. For processes, ProcessNotices wraps the rows and decides what scrolls below them.
 */
import { type ReactElement, Suspense, useMemo } from "react";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Loader } from "../../../components";
import { SideColumn } from "../../../components/SideColumn";
import { useListMode } from "../../../items/navigation/useListMode";
import { isManageMode, LIST_MODULES } from "../../../listEngine/constants";
import { lazyScreen } from "../../../router";
import { ListCreator, type ListModule } from "../../components/columns/ListCreator";
import { createFlatlistConsumable } from "./createFlatlistConsumable";
import { LazyList } from "./LazyList";
import { LockedListsRow } from "./LockedLists";
import { markNamesakes } from "./markNamesakes";
import { ProcessNotices } from "./ProcessNotices";
import type { ListedInstance } from "./useListInstances";

/** Loaded when needed, since only managers of lists see it. */
const AssignUserDropdown = lazyScreen(async () => ({
  default: (await import("../../components/AssignUserDropdown")).AssignUserDropdown,
}));

interface Props {
  readonly listInstances: readonly ListedInstance[];
  readonly loading: boolean;
  readonly isHistory: boolean;
  readonly module: ListModule;
}

/** The lists to be done, grouped by the day on which they are due, or those of past days. */
export const ListInstancesColumn = ({ listInstances, loading, isHistory, module }: Props) => {
  const isManaged = isManageMode({ mode: useListMode() });
  const { isAuthed } = useAuth();
  // Marking and grouping go through all lists, so they are repeated only when the lists or
  // isHistory change. In the history the rows have no headings.
  const rows = useMemo(
    () => createFlatlistConsumable({ instances: markNamesakes(listInstances), noHeader: isHistory }),
    [listInstances, isHistory],
  );
  // Passed as a function because ProcessNotices calls it with the coming checks as footer; plain
  // lists call it without one. While the history loads, a loader replaces the rows, whereas the
  // lists to be done stay visible during a reload.
  const drawRows = (footer?: ReactElement) =>
    isHistory && loading ? <Loader /> : <LazyList data={rows} footer={footer} />;
  return (
    <SideColumn>
      {isManaged && (
        <Suspense>
          <AssignUserDropdown />
        </Suspense>
      )}
      {module === LIST_MODULES.TimeTemperature ? <ProcessNotices>{drawRows}</ProcessNotices> : drawRows()}
      {module === LIST_MODULES.Lists && !isAuthed && <LockedListsRow />}
      {!isHistory && <ListCreator listModules={[module]} />}
    </SideColumn>
  );
};
