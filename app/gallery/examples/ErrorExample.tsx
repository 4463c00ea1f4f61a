/*
 * Shows what users see when something fails or there is nothing to show: an error boundary around
 * a component that throws on demand, the page after a sent report, empty states, and the outcomes
 * of a query. The query states are plain objects shaped like a query's result, so no request is
 * made.
 */
import { useState } from "react";
import { View } from "react-native";
import { Button, EmptyState } from "../../components";
import { ConfirmSent } from "../../crash/ConfirmSent";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { QueryState } from "../../graphql/client/QueryState";
import { Section } from "../Section";

const query = { data: null, loading: false, error: null, offline: false, retry: () => {} };
const error = new Error("disk I/O error");
/**
 * Each entry changes only what sets it apart from the idle `query`. The offline one carries the
 * same error as the failed one, so the `offline` flag is the sole difference between them. The
 * empty one has a data object, while the `data` prop below is null in every case: the query
 * answered, but there is nothing to list.
 */
const QUERIES = {
  loading: { ...query, loading: true },
  offline: { ...query, error, offline: true },
  failed: { ...query, error },
  empty: { ...query, data: {} },
};

/**
 * Throws while rendering, because React error boundaries do not catch what is thrown in an event
 * handler. That is why the button sets state instead of throwing by itself.
 */
const Failing = ({ fails }: { readonly fails: boolean }) => {
  if (fails) throw new Error("Cannot read properties of undefined (reading 'name')");
  return null;
};

export const ErrorExample = () => {
  // Lives above the boundary and so outlasts the failed subtree. `onReset` has to set it back to
  // false; otherwise the boundary would draw `Failing` again with `fails` still true and catch the
  // same error at once.
  const [fails, setFails] = useState(false);
  return (
    <>
      <Section title="An area that cannot be drawn">
        <Button onPress={() => setFails(true)}>Trigger Error</Button>
        <View style={{ height: 620 }}>
          <ErrorBoundary disableDataDumps componentName="Basic Example" onReset={() => setFails(false)}>
            <Failing fails={fails} />
          </ErrorBoundary>
        </View>
      </Section>
      <Section title="After its report was sent">
        <View style={{ height: 360 }}>
          <ConfirmSent onContinue={() => {}} />
        </View>
      </Section>
      <Section row title="Nothing to show">
        {Object.values(EmptyState.IMAGES).map((img) => (
          <View key={img} style={{ width: 280, height: 340 }}>
            <EmptyState
              img={img}
              header="No lists scheduled."
              caption="They appear here when they are due."
            />
          </View>
        ))}
        <View style={{ width: 280, height: 280 }}>
          <EmptyState mobile icon="calendar" header="For phones" caption="Everything is smaller.">
            <Button>Schedule lists</Button>
          </EmptyState>
        </View>
        <View style={{ width: 280, height: 240, backgroundColor: "#000000" }}>
          <EmptyState isDarkMode icon="camera-off-outline" header="On dark" caption="In both themes." />
        </View>
      </Section>
      <Section row title="What a query can come to">
        {Object.entries(QUERIES).map(([name, state]) => (
          <View key={name} style={{ width: 280, height: 340 }}>
            <QueryState
              query={state}
              data={null}
              empty="No sensors found"
              offline="Viewing sensors requires a connection."
            />
          </View>
        ))}
        <View style={{ width: 340 }}>
          <QueryState query={QUERIES.failed} data={null} failed="The people could not be read" inline />
        </View>
      </Section>
    </>
  );
};
