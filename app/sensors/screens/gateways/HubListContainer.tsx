/*
 * Asks for the gateways by a live query and draws the active ones as rows that open through
 * onOpen. The deactivated ones are taken out before QueryState gets the data, so it judges only
 * the gateways in use. What to show offline and for an empty list is handed to it as well.
 */
import { FlatList, StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { Divider, EmptyState, ListItem, ROWS_COLUMN } from "../../../components";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { LiveTimestamp } from "../../components/LiveTimestamp";
import { NoInternetState } from "../../components/NoInternetState";
import { trimString } from "../../names";
import type { HubListContainer_online_Query } from "./__generated__/HubListContainer_online_Query.graphql";

/**
 * isActive is asked for only to filter the rows, and loRaNodeId only to tell the two types apart.
 */
const hubsQuery = graphql`
  query HubListContainer_online_Query($mode: ModeInput!) {
    sensorHubs(mode: $mode) {
      id
      name
      authTimestamp
      isActive
      loRaNodeId
    }
  }
`;

interface Props {
  /**
   * The name is "" for a gateway that has none, so the receiver never gets null.
   */
  readonly onOpen: (hub: { readonly id: string; readonly name: string }) => void;
}

/** The gateways in use, and when each was last heard. */
export const HubListContainer = ({ onOpen }: Props) => {
  // The rows show no alerts, so only the table of gateways is named here, unlike on the details
  // page, which also names that of the events.
  const query = useLiveQuery<HubListContainer_online_Query>(
    hubsQuery,
    {},
    { online: true, tables: ["SensorHub"] },
  );
  // Until there is data, the filter isn't run and undefined is passed on instead of an empty list,
  // so the two cases stay distinct.
  return (
    <QueryState
      query={query}
      data={query.data?.sensorHubs?.filter(({ isActive }) => isActive)}
      offline={<NoInternetState onRetry={query.retry} />}
      empty={
        <EmptyState
          icon="router-wireless"
          header={t("No gateways yet")}
          caption={t("A gateway passes on what sensors measure. Add one before the first sensor.")}
        />
      }
    >
      {(hubs) => (
        <FlatList
          data={hubs}
          keyExtractor={({ id }) => id}
          contentContainerStyle={styles.rows}
          ItemSeparatorComponent={Divider}
          renderItem={({ item: { id, name, authTimestamp, loRaNodeId } }) => (
            <ListItem
              title={trimString(name)}
              description={loRaNodeId ? t("LoRa") : t("Bluetooth")}
              left="router-wireless"
              right={<LiveTimestamp timestamp={authTimestamp} style={styles.time} />}
              onPress={() => onOpen({ id, name: name ?? "" })}
            />
          )}
        />
      )}
    </QueryState>
  );
};

const styles = StyleSheet.create({
  // Room to scroll the last row out from under the floating button.
  rows: { ...ROWS_COLUMN, paddingBottom: 88 },
  time: { maxWidth: "40%", textAlign: "right" },
});
