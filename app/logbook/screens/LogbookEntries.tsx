/*
 * Asks for the notes that match the stored filter and lays them out beside the open entry. The
 * filter from the store and the local count `first` form the query's variables, so a change of
 * either asks anew. The answer passes through QueryState to NotesColumn, whose end-of-list
 * callback raises the count. Which entry is open comes from the route, not from state kept here.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { SideColumn } from "../../components/SideColumn";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { t } from "../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../graphql/client";
import { type LogbookFilter, selectLogbookFilter } from "../state/logbook";
import type { FrameContainerQuery } from "./__generated__/FrameContainerQuery.graphql";
import { LogbookEmptyState } from "./LogbookEmptyState";
import { NoteCreator } from "./NoteCreator";
import { NoteDisplay, NoteDisplayPrompt } from "./NoteDisplay";
import { NotesColumn } from "./NotesColumn";
import { useSelectedNoteId } from "./useSelectedNoteId";

/**
 * The list reads `id` for its keys and for the selection. The fields of a row stay masked behind
 * the fragment spread, so they can be read only through useFragment in NotesColumnRow.
 */
const entriesQuery = graphql`
  query FrameContainerQuery($filter: NotesFilter, $first: Int, $mode: ModeInput!) {
    notes(filter: $filter, first: $first, mode: $mode) {
      id
      createTimestamp
      ...NotesColumnRow_note
    }
  }
`;

/**
 * Read status is the one choice that can drop out: "BOTH" spreads `false`, which adds no key,
 * while "READ" gives `isRead: true` and "UNREAD" gives `isRead: false`.
 */
const getNotesFilter = ({
  logbookDateRange: [createAfterTimestamp, createBeforeTimestamp],
  logbookFlagStatusFilter: flagType,
  logbookReadStatusFilter: readStatus,
  logbookSearchStringFilter: searchString,
}: LogbookFilter) => ({
  createAfterTimestamp,
  createBeforeTimestamp,
  flagType,
  searchString,
  isVisibleInLogbook: true,
  ...(readStatus !== "BOTH" && { isRead: readStatus === "READ" }),
});

/** More than any screen shows. The others are read as people scroll. */
const FIRST_ENTRIES = 50;

/** The entries that match the filter, with the open one beside them. */
export const LogbookEntries = () => {
  const selectedId = useSelectedNoteId();
  const filter = useSelector(selectLogbookFilter);
  const [first, setFirst] = useState(FIRST_ENTRIES);
  const query = useLiveQuery<FrameContainerQuery>(entriesQuery, { filter: getNotesFilter(filter), first });
  const notes = useLatestAnswer(query)?.notes;
  // A full answer may have more behind it, so the count doubles: 50, 100, 200. With 37 notes for a
  // count of 50 the end is reached and nothing changes. Further calls while 50 notes are still
  // shown for a count of 100 do nothing either.
  const readOn = () => {
    if (notes?.length === first) setFirst(2 * first);
  };
  const column = (
    <SideColumn>
      <QueryState
        query={query}
        data={notes}
        empty={<LogbookEmptyState searchString={filter.logbookSearchStringFilter} />}
        failed={t("The logbook could not be read")}
      >
        {(shown) => <NotesColumn notes={shown} selectedId={selectedId} onEndReached={readOn} />}
      </QueryState>
      <NoteCreator />
    </SideColumn>
  );
  // An open entry stays open even when the list gets empty, for example after the last unread one was read.
  if (selectedId === undefined && !notes?.length) return column;
  // The key makes React mount NoteDisplay anew for another id, so no component state passes from
  // one entry to the next.
  return (
    <ResponsiveSideDrawerFrame
      drawer={column}
      selectedItemId={selectedId}
      content={
        selectedId === undefined ? (
          <NoteDisplayPrompt />
        ) : (
          <NoteDisplay key={selectedId} noteId={selectedId} />
        )
      }
    />
  );
};
