/*
 * Shows the active notification lights as a list of cards that is polled for changes, with a
 * button to add another. The outer page puts the list behind the gate, so the query starts only
 * once the gate draws its children. Adding checks the right first and then opens the scanner in a
 * portal.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../../auth/useEnsureRight";
import { IconButton, usePromisePortal } from "../../../../components";
import { Page } from "../../../../components/Page";
import { t } from "../../../../core/translator";
import { getConnectionNodes, QueryState, usePollingQuery } from "../../../../graphql/client";
import { POLLING_INTERVAL_SECONDS } from "../../../constants";
import { getAdminWarning, selectMayAddDevices } from "../../../rights";
import { SensorsGate } from "../SensorsGate";
import type { NotificationLightsPage_online_Query } from "./__generated__/NotificationLightsPage_online_Query.graphql";
import { LightCard } from "./LightCard";
import { VisualAlertDeviceScanner } from "./VisualAlertDeviceScanner";

/**
 * The fragment is unmasked, so that its fields are typed and readable here and a node can be
 * handed to LightCard as it is.
 */
const query = graphql`
  query NotificationLightsPage_online_Query($filter: VisualAlertDevicesFilter) {
    allVisualAlertDevices(filter: $filter) {
      edges {
        node {
          ...LightCard_light @relay(mask: false)
        }
      }
    }
  }
`;

/**
 * Kept outside the component, so that each render passes the same object to the polling query.
 */
const VARIABLES = { filter: { isActive: true } };

interface Props {
  readonly onClose: () => void;
}

/**
 * A component of its own, because hooks called in NotificationLightsPage itself would run before
 * the gate has decided.
 */
const Lights = ({ onClose }: Props) => {
  const { showPortal } = usePromisePortal();
  const answer = usePollingQuery<NotificationLightsPage_online_Query>(query, VARIABLES, {
    intervalSeconds: POLLING_INTERVAL_SECONDS,
  });
  // Missing until the server has answered. It is passed on as missing, and not as an empty list,
  // so that no answer is not mistaken for a location without lights.
  const lights = answer.data?.allVisualAlertDevices;
  const canAdd = useSelector(selectMayAddDevices);
  const ensureCanAdd = useEnsureRight(selectMayAddDevices, getAdminWarning());
  // The button is disabled by the same right that is ensured here, and the scanner opens only if
  // the check comes out true.
  const add = async () => {
    if (await ensureCanAdd()) showPortal(VisualAlertDeviceScanner);
  };
  return (
    <Page
      title={t("Notification Lights")}
      parent={onClose}
      scrolls={false}
      actions={
        <IconButton
          iconName="plus"
          accessibilityLabel={t("Connect Visual Alert Device")}
          disabled={!canAdd}
          onPress={() => void add()}
        />
      }
    >
      <QueryState
        query={answer}
        data={lights && getConnectionNodes(lights)}
        empty={t("No notification lights")}
        offline={t("Viewing Sensors requires an internet connection.")}
      >
        {(shown) => (
          <ScrollView>
            <View style={styles.cards}>
              {shown.map((light) => (
                <LightCard key={light.id} light={light} />
              ))}
            </View>
          </ScrollView>
        )}
      </QueryState>
    </Page>
  );
};

/** A page with only the notification lights. */
export const NotificationLightsPage = ({ onClose }: Props) => (
  <SensorsGate title={t("Notification Lights")} onClose={onClose}>
    <Lights onClose={onClose} />
  </SensorsGate>
);

const styles = StyleSheet.create({ cards: { gap: 12, padding: 16 } });
