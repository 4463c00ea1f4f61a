/*
 * Shows what stands in for a screen when there is no data: loading, offline, failed and empty side
 * by side, then a failure within a line. The queries are plain objects, so no request is made and
 * retry does nothing.
 */
import { StyleSheet, View } from "react-native";
import { QueryState } from "../../../graphql/client";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const query = { data: null, loading: false, error: null, offline: false, retry: () => {} };
const error = new Error("disk I/O error");
/**
 * The offline case carries the same error as the failed one, so only its flag tells them apart.
 * The empty case has an answer, yet the data prop below is null, meaning that nothing was found in
 * it.
 */
const QUERIES = {
  loading: { ...query, loading: true },
  offline: { ...query, error, offline: true },
  failed: { ...query, error },
  empty: { ...query, data: {} },
};

const States = () => (
  <SamplePage>
    <Section row title="In place of a screen">
      {Object.entries(QUERIES).map(([name, state]) => (
        <View key={name} style={styles.screen}>
          <QueryState
            query={state}
            data={null}
            empty="No sensors found"
            offline="Viewing sensors requires a connection."
          />
        </View>
      ))}
    </Section>
    <Section title="In a line">
      <QueryState query={QUERIES.failed} data={null} failed="The people could not be read" inline />
    </Section>
  </SamplePage>
);

const styles = StyleSheet.create({ screen: { width: 280, height: 340 } });

const queryState: SandboxEntry = { name: "QueryState", components: { States } };

export default queryState;
