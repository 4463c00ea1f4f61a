/*
 * Draws one gateway from a live query, or the form for its name while the caller says that it is
 * being edited. The caller owns the name and the editing flag, so a new name or a deletion found
 * at the server is handed up by effects. The typed text is kept here and not in the form, and so
 * outlives the closing of the form. Until the gateway has reported for the first time, the query
 * is repeated at intervals.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { EmptyState, ROWS_COLUMN } from "../../../components";
import { LoadingLogger } from "../../../components/LoadingLogger";
import { useStable } from "../../../components/useStable";
import { useUnsaved } from "../../../components/useUnsaved";
import { logSensors } from "../../../core/logging";
import { isLasting } from "../../../core/sensorAlerts";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery, useSave } from "../../../graphql/client";
import { clock } from "../../../platform/clock";
import { endWaiting, useHistory } from "../../../router";
import { ActiveAlerts } from "../../components/ActiveAlerts";
import { DetailsRow, DetailsSection } from "../../components/DetailsSection";
import { LiveTimestamp } from "../../components/LiveTimestamp";
import { NameForm } from "../../components/NameForm";
import { NoInternetState } from "../../components/NoInternetState";
import { SensorsLoadingCover } from "../../components/SensorsLoadingCover";
import { SensorsLocked } from "../../components/SensorsLocked";
import { LOG_INDICES } from "../../constants";
import { selectMayRenameDevices, selectMayViewSensors } from "../../rights";
import type { HubDetailsPage_online_Mutation } from "./__generated__/HubDetailsPage_online_Mutation.graphql";
import type { HubDetailsPage_online_Query } from "./__generated__/HubDetailsPage_online_Query.graphql";
import { GatewayConnectingWidget } from "./GatewayConnectingWidget";

const hubQuery = graphql`
  query HubDetailsPage_online_Query($hubId: ID!) {
    sensorHub(id: $hubId) {
      id
      authTimestamp
      isActive
      loRaNodeId
      macAddress
      name
      scenarioEvents {
        id
        alertType
        behavior
        endTimestamp
        isActive
        isInternalSystemAlert
        reading
        readingType
        scenario {
          id
          isActive
          isSystemAlert
        }
        secondReading
        startTimestamp
      }
    }
  }
`;

const updateSensorHubName = graphql`
  mutation HubDetailsPage_online_Mutation($input: UpdateSensorHubNameInput!) {
    updateSensorHubName(input: $input) {
      sensorHub {
        id
        name
      }
    }
  }
`;

/**
 * In milliseconds. A gateway that takes the full 5 minutes to connect is asked about some 20
 * times: 300 seconds divided by 15.
 */
const ASK_AGAIN_AFTER = 15_000;

/**
 * Asks the server often while a gateway connects: people wait for that here, and no synchronisation tells of it soon
 * enough.
 */
const useWatch = (askAgain: () => void, isConnecting: boolean): void => {
  // The effect depends on this function. If it changed at each render, the interval would start
  // anew each time and might never get to its end.
  const ask = useStable(askAgain);
  useEffect(() => {
    // When the first report arrives, isConnecting turns false: the cleanup of the previous run
    // stops the timer and this run starts none. Leaving the page stops it in the same way.
    if (!isConnecting) return;
    const timer = clock.setInterval(ask, ASK_AGAIN_AFTER);
    return () => clock.clearInterval(timer);
  }, [ask, isConnecting]);
};

type Hub = HubDetailsPage_online_Query["response"]["sensorHub"];

interface Props {
  readonly hubId: string;
  readonly name: string;
  readonly isEditing: boolean;
  readonly stopEditing: () => void;
  /** Gets the new name, also when somebody else has changed it. */
  readonly onRenamed: (name: string) => void;
  /** Called when somebody else has deleted the gateway. */
  readonly onGone: () => void;
}

/** The page of a gateway: how it is doing, and its name. */
export const HubDetailsPage = ({ hubId, name, isEditing, stopEditing, onRenamed, onGone }: Props) => {
  const query = useLiveQuery<HubDetailsPage_online_Query>(
    hubQuery,
    { hubId },
    { online: true, tables: ["SensorHub", "ScenarioEvent"] },
  );
  // Before the first answer nothing is known, so that doesn't count as connecting. An answer
  // without a gateway does, as does one whose authTimestamp is missing.
  const isConnecting = query.data !== null && !query.data.sensorHub?.authTimestamp;
  useWatch(query.retry, isConnecting);
  const [hasWaited, setHasWaited] = useState(false);
  // Set while rendering, so the notice is right in the same pass. The check of hasWaited is
  // needed, since setting state at each render would never end. Nothing sets it back, so the page
  // still knows of the wait once the gateway has connected.
  if (isConnecting && !hasWaited) setHasWaited(true);
  const storedName = query.data?.sensorHub?.name;
  // Lets the effect call the latest onRenamed without depending on it. ContentPage passes a new
  // function at each render and makes a new view in it, so as a dependency it would run the effect
  // again and again.
  const followName = useEffectEvent(onRenamed);
  useEffect(() => {
    // An empty or missing name isn't handed up, and the caller keeps the one it has.
    if (storedName) followName(storedName);
  }, [storedName]);
  // Only an explicit false means deleted. While the query loads, the value is undefined, and a
  // gateway without a record counts as connecting.
  const isGone = query.data?.sensorHub?.isActive === false;
  const followDeletion = useEffectEvent(onGone);
  useEffect(() => {
    if (isGone) followDeletion();
  }, [isGone]);

  /**
   * The typed name, or null until somebody types. A cancelled change is there again at the next one, unless it was
   * empty.
   */
  const [typed, setTyped] = useState<string | null>(null);
  // Runs while rendering, after the form has closed. Without it an emptied field would still be
  // empty at the next change instead of showing the current name. The null it sets fails the
  // check, so it doesn't repeat.
  if (!isEditing && typed === "") setTyped(null);
  // Only null gives way to the current name. With || in place of ?? the old name would jump back
  // as soon as somebody emptied the field.
  const typedName = typed ?? name;
  // A name typed back to what it was doesn't count as unsaved, and neither does text left over
  // from a cancelled change.
  useUnsaved(isEditing && typedName !== name);
  // The typed text is dropped first, so the next change starts from the saved name and not from
  // what was typed for this one.
  const rename = (saved: string) => {
    setTyped(null);
    onRenamed(saved);
    stopEditing();
  };
  const mayView = useSelector(selectMayViewSensors);
  // Stands below the hooks, because React needs the same hooks at each render. Editing is exempt,
  // so a missing right to view doesn't by itself take the form away.
  if (!mayView && !isEditing) return <SensorsLocked />;
  return (
    <LoadingLogger
      loggerName="logSensors"
      signature={LOG_INDICES.GATEWAY_DETAILS}
      isLoading={query.loading && !query.data}
    >
      {isEditing ? (
        <HubNameForm
          hubId={hubId}
          name={typedName}
          onChange={setTyped}
          onRenamed={rename}
          onCancel={stopEditing}
        />
      ) : (
        <ScrollView contentContainerStyle={styles.page}>
          <QueryState
            query={query}
            data={query.data?.sensorHub}
            offline={<NoInternetState onRetry={query.retry} />}
            empty={<HubDetails hub={null} hasWaited />}
          >
            {(hub) =>
              isGone ? (
                <EmptyState icon="router-wireless-off" header={t("This gateway is no longer here.")} />
              ) : (
                <HubDetails hub={hub} hasWaited={hasWaited} />
              )
            }
          </QueryState>
        </ScrollView>
      )}
    </LoadingLogger>
  );
};

interface FormProps {
  readonly hubId: string;
  /** As typed. */
  readonly name: string;
  /**
   * Gets the text as typed, spaces included. The page keeps it and passes it back as name.
   */
  readonly onChange: (name: string) => void;
  readonly onRenamed: (name: string) => void;
  readonly onCancel: () => void;
}

/**
 * Saves the name it is given and holds no text itself, so a failed save leaves the field as it
 * was. Spaces at the ends are cut only for the request: " Back door " is sent as "Back door".
 */
const HubNameForm = ({ hubId, name, onChange, onRenamed, onCancel }: FormProps) => {
  const history = useHistory();
  const ensureMayRename = useEnsureRight(
    selectMayRenameDevices,
    t("You do not have permission to rename this gateway."),
  );
  const { save, isSaving } = useSave(
    async (commit) => {
      const { payload } = await commit<HubDetailsPage_online_Mutation>({
        mutation: updateSensorHubName,
        variables: { id: hubId, name: name.trim() },
      });
      // The server's version of the name goes first, and the trimmed text stands in when the
      // answer has none. This also closes the form, as the page's rename ends the editing.
      onRenamed(payload.sensorHub?.name ?? name.trim());
      endWaiting(history);
    },
    {
      ensure: ensureMayRename,
      event: "GATEWAY_NOT_RENAMED",
      text: t("The name could not be saved. It is still here."),
      log: logSensors,
    },
  );
  return (
    <SensorsLoadingCover isLoading={isSaving}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <NameForm name={name} onChange={onChange} onSave={() => void save()} onCancel={onCancel} />
      </ScrollView>
    </SensorsLoadingCover>
  );
};

/** The state of a gateway. Without a record at the server it is still connecting. */
const HubDetails = ({ hub, hasWaited }: { readonly hub: Hub; readonly hasWaited: boolean }) => {
  // The notice and the list of alerts both work on the filtered events, so they can't disagree
  // about a disconnect. Without a record the list is empty.
  const events = (hub?.scenarioEvents ?? []).filter(isLasting);
  // Decides the guide, the type and which id is shown. A gateway without a LoRa id, or without a
  // record, counts as Bluetooth.
  const isLora = Boolean(hub?.loRaNodeId);
  return (
    <View style={styles.sections}>
      <GatewayConnectingWidget
        gatewayType={isLora ? "LORA" : "BLUETOOTH"}
        isInitializing={!hub?.authTimestamp}
        hasWaited={hasWaited}
        hasDisconnectAlert={events.some(({ readingType }) => readingType === "DISCONNECT")}
      />
      <ActiveAlerts isGateway scenarioEvents={events} />
      <DetailsSection title={t("Details")}>
        <DetailsRow label={t("Gateway Type")}>{isLora ? t("LoRa") : t("Bluetooth")}</DetailsRow>
        {isLora ? (
          <DetailsRow label={t("Lora Node ID")}>{hub?.loRaNodeId ?? ""}</DetailsRow>
        ) : (
          <DetailsRow label={t("Mac Address")}>{hub?.macAddress ?? ""}</DetailsRow>
        )}
        <DetailsRow label={t("Last Reading")}>
          <LiveTimestamp timestamp={hub?.authTimestamp} />
        </DetailsRow>
      </DetailsSection>
    </View>
  );
};

/**
 * The content fills at least the height of the screen, so a state shown in place of the details
 * has room, and it still scrolls when it is longer.
 */
const styles = StyleSheet.create({
  page: { ...ROWS_COLUMN, flexGrow: 1, padding: 16 },
  sections: { gap: 16 },
});
