/*
 * Draws a developer screen that waits for a press on Run, then checks the local database and fills
 * in the results as they arrive. Mounting the second component is what starts the checks, and
 * unmounting it aborts them. Each result comes as a partial object that is merged into one state
 * object, from which both the check rows and the table of row counts are drawn. The label row also
 * opens a drawer, from which the caches can be deleted; after that only the search for labels is
 * made again.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Divider, Heading, Loader, Text, usePromisePortal } from "../../../components";
import { useSave } from "../../../graphql/client";
import { type Column, DataTable } from "../../components/DataTable";
import { CheckRow } from "./CheckRow";
import { DateCodeCacheDrawer } from "./DateCodeCacheDrawer";
import { deleteLabelCaches, findLabelsWithCache } from "./labelCaches";
import { FAILED, type Findings, runChecks, type TableCount } from "./runChecks";

const columns: readonly Column<TableCount>[] = [
  { title: "Table name", getCell: ({ name }) => name },
  { title: "Count", isNumeric: true, getCell: ({ count }) => count ?? "Not readable" },
];

/** Checks whether the location's data is complete. */
const Diagnostics = () => {
  // Goes from false to true only, so a second run needs the screen to be mounted anew.
  const [isRunning, setIsRunning] = useState(false);
  if (isRunning) return <Checks />;
  return (
    <View style={styles.start}>
      <Text style={styles.description}>
        Run a series of diagnostic queries to assertain data integrity status of the local database
      </Text>
      <Button onPress={() => setIsRunning(true)}>Run</Button>
    </View>
  );
};

/** Runs the checks while it is on screen. */
const Checks = () => {
  const { showPortalAsync } = usePromisePortal();
  // The token has a verdict from the start, while the other fields stay undefined until they are
  // reported.
  const [findings, setFindings] = useState<Findings>({ isTokenOk: false });
  // Merges into the latest state instead of the rendered one, because the effect keeps the `add`
  // of the first render. With a plain value, each finding would wipe out those reported before it.
  const add = (finding: Findings) => setFindings((before) => ({ ...before, ...finding }));
  useEffect(() => {
    const leaving = new AbortController();
    void runChecks(add, leaving.signal);
    return () => leaving.abort();
  }, []);

  const { labelsWithCache, tableData } = findings;
  // Before the search has ended this is undefined, and after a failure it is the text of FAILED.
  // Both give an empty list here, so the row's text counts 0, while its `value` still passes on
  // which of the two it was.
  const labels = typeof labelsWithCache === "object" ? labelsWithCache : [];
  const { save: deleteCaches } = useSave(
    async () => {
      await deleteLabelCaches();
      // Searches again instead of assuming an empty list: a text like {"cacheKey":"b"} matches the
      // search but has no "cache" key to delete, so its label stays in the list. If the deletion
      // throws, this is skipped and the old list remains.
      add({ labelsWithCache: await findLabelsWithCache() });
    },
    { event: "LABEL_CACHES_NOT_DELETED", text: "The caches could not be deleted." },
  );
  const showLabels = async () => {
    const { cancelled } = await showPortalAsync(DateCodeCacheDrawer, { labels });
    if (!cancelled) await deleteCaches();
  };
  return (
    <DataTable
      columns={columns}
      rows={typeof tableData === "object" ? tableData : []}
      getKey={({ name }) => name}
      header={
        <>
          <Heading variant="h6" style={styles.heading}>
            Diagnostic checks
          </Heading>
          <CheckRow
            text="No items with missing templates"
            value={findings.itemsWithNoTemplates}
            expected={0}
          />
          <CheckRow
            text="No missing sublist instances"
            value={findings.missingSublistInstances}
            expected={0}
          />
          <CheckRow
            text="No outdated AdHocItemTemplate records"
            value={findings.outdatedListTemplates}
            expected={0}
          />
          <CheckRow text="No issues token related " value={findings.isTokenOk} expected />
          <CheckRow
            text={`${labels.length} DateCode records with cache`}
            value={typeof labelsWithCache === "object" ? labels.length : labelsWithCache}
            expected={0}
            onPress={() => void showLabels()}
          />
          <Divider />
          <Heading variant="h6" style={styles.heading}>
            Table data
          </Heading>
          {tableData === undefined && <Loader containerStyle={styles.waiting} />}
          {tableData === FAILED && <Text style={styles.failed}>The tables could not be read.</Text>}
        </>
      }
    />
  );
};

export default Diagnostics;

const styles = StyleSheet.create({
  start: { flex: 1, alignItems: "center", justifyContent: "center", gap: 24, padding: 24 },
  description: { maxWidth: 480, textAlign: "center" },
  heading: { padding: 16 },
  waiting: { flexGrow: 0, padding: 24 },
  failed: { paddingHorizontal: 16, paddingBottom: 16 },
});
