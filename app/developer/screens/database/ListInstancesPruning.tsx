/*
 * Draws a table of the completed lists that are due to be removed. One read supplies the rows, and
 * `QueryState` gets the same table in two forms: as a function for the rows that were read, and
 * already drawn without rows for an empty result, so that the caption and column titles are the
 * same in both.
 */
import { Text, useAppTheme } from "../../../components";
import { Chip } from "../../../components/Chip";
import { fromSeconds } from "../../../core/time";
import { QueryState } from "../../../graphql/client";
import { type Column, DataTable } from "../../components/DataTable";
import { useRead } from "../../components/useRead";
import { type PrunableList, readPrunableLists } from "./prunableLists";

const TypeChip = ({ isPrimary }: { readonly isPrimary: boolean }) => {
  const { colors } = useAppTheme();
  const color = isPrimary ? colors.blue500 : colors.red500;
  return (
    <Chip
      style={{ alignSelf: "flex-start", backgroundColor: color, borderColor: color }}
      textStyle={{ color: colors.white1 }}
    >
      {isPrimary ? "Primary" : "Sublist"}
    </Chip>
  );
};

/**
 * An empty instance title shows "-" just like null does. The query gives `isPrimaryList` as 0 or
 * 1, so it is converted for the chip.
 */
const columns: readonly Column<PrunableList>[] = [
  { title: "Title", getCell: ({ title }) => title },
  { title: "Instance Title", getCell: ({ instanceTitle }) => instanceTitle || "-" },
  {
    title: "Completion Time",
    // The month comes before the day: 9 April 2021 at 15:07 becomes "3:07 PM 04/09/21".
    getCell: ({ completionTime }) => fromSeconds(completionTime).format("h:mm A MM/DD/YY"),
  },
  { title: "Type", getCell: ({ isPrimaryList }) => <TypeChip isPrimary={Boolean(isPrimaryList)} /> },
];

/** The lists that the device will remove by itself. Opening this screen removes none. */
const ListInstancesPruning = () => {
  const query = useRead(readPrunableLists);
  // A list that is linked to two items has two rows with the same `id`, so the key needs `linkId`
  // too.
  const table = (rows: readonly PrunableList[]) => (
    <DataTable
      columns={columns}
      rows={rows}
      getKey={({ id, linkId }) => `${id} ${linkId}`}
      header={
        <Text variant="caption" style={{ padding: 16 }}>
          The following completed lists are scheduled to be pruned
        </Text>
      }
    />
  );
  return (
    <QueryState query={query} data={query.data} failed="The lists could not be read." empty={table([])}>
      {table}
    </QueryState>
  );
};

export default ListInstancesPruning;
