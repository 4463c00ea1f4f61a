/*
 * Turns the notes into a list with day headings and opens the one that is pressed. Sorted notes
 * and headings end up in one array, and `headerText` tells the two kinds apart when they are
 * drawn. A press changes the route, and the selection comes back from there as `selectedId`.
 */
import { useMemo } from "react";
import { Divider } from "../../components";
import { ColumnRows, GroupHeader } from "../../components/SideColumn";
import { useCurrent } from "../../components/useCurrent";
import { useStable } from "../../components/useStable";
import { formatNumericDay, now } from "../../core/time";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { LOGBOOK_ROOT } from "../../router/paths";
import { createFlatlistConsumable, sortNotes } from "../notes/dates";
import type { FrameContainerQuery } from "./__generated__/FrameContainerQuery.graphql";
import { NotesColumnRow } from "./NotesColumnRow";

type Notes = NonNullable<FrameContainerQuery["response"]["notes"]>;

const ONE_MINUTE = 60_000;

interface Props {
  readonly notes: Notes;
  readonly selectedId: string | undefined;
  readonly onEndReached: () => void;
}

/** The entries by day, newest first. */
export const NotesColumn = ({ notes, selectedId, onEndReached }: Props) => {
  const history = useHistory();
  // Midnight changes the names of the days, and so does another language.
  const today = useCurrent(() => `${t("Today")} ${formatNumericDay(now(), "M/D/YYYY")}`, ONE_MINUTE);
  // oxlint-disable-next-line react/exhaustive-deps
  const rows = useMemo(() => createFlatlistConsumable(sortNotes(notes)), [notes, today]);
  // Pressing the open entry again adds no step to the history. For another one the push is handed
  // to `unsaved.leave` instead of being run directly. The id is encoded because it becomes one
  // path segment: "a/b" turns into "a%2Fb".
  const open = useStable((id: string) => {
    if (id !== selectedId)
      history.unsaved.leave(() => history.push(`${LOGBOOK_ROOT}/${encodeURIComponent(id)}`));
  });
  // `rows` stays the same array when only the selection changes, so `extraData` is what tells the
  // list to draw again.
  return (
    <ColumnRows
      data={rows}
      extraData={selectedId}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) =>
        "headerText" in item ? (
          <GroupHeader text={item.headerText} />
        ) : (
          <NotesColumnRow note={item} isSelected={item.id === selectedId} onPress={open} />
        )
      }
      ItemSeparatorComponent={Divider}
      onEndReached={onEndReached}
      onEndReachedThreshold={2}
    />
  );
};
