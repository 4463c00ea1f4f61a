/*
 * Draws headings and lists as rows of one ColumnRows, telling them apart by whether a row has
 * headerText. After mounting it waits for a frame, then reports the first screen and starts
 * preloading what an open list needs.
 */
import { type ReactElement, useEffect } from "react";
import { ColumnRows, GroupHeader } from "../../../components/SideColumn";
import { useCurrent } from "../../../components/useCurrent";
import { firstScreenIsShown } from "../../../core/async/firstScreen";
import { ListInstanceRow } from "../../components/listInstance/ListInstanceRow";
import type { HeaderRow, Row } from "./createFlatlistConsumable";
import { preloadOpenList } from "./ListInstanceContentRoute";
import type { ListedInstance } from "./useListInstances";

type ListRow = Row<ListedInstance>;

interface Props {
  readonly data: readonly ListRow[];
  /** Scrolls with the rows, below them. */
  readonly footer?: ReactElement;
}

export const LazyList = ({ data, footer }: Props) => {
  useEffect(() => {
    // Waits until the rows are drawn.
    const frame = requestAnimationFrame(() => {
      firstScreenIsShown();
      preloadOpenList();
    });
    // Unmounting before the frame comes cancels both calls. Later changes of the data don't repeat
    // them, since the effect has no dependencies.
    return () => cancelAnimationFrame(frame);
  }, []);
  return <ColumnRows data={data} keyExtractor={getKey} renderItem={renderRow} ListFooterComponent={footer} />;
};

const ONE_MINUTE = 60_000;

/**
 * A component and not a plain function, because it calls a hook. The getter is read inside the
 * callback, so a later call can give "Today" where an earlier one gave "Tomorrow".
 */
const Header = ({ row }: { readonly row: HeaderRow }) => (
  <GroupHeader text={useCurrent(() => row.headerText, ONE_MINUTE)} />
);

const getKey = (row: ListRow): string => ("headerText" in row ? row.headerText : row.id);

const renderRow = ({ item: row, index }: { readonly item: ListRow; readonly index: number }) =>
  "headerText" in row ? (
    <Header row={row} />
  ) : (
    <ListInstanceRow listInstance={row} position={index} hasNamesakes={row.hasNamesakes} />
  );
