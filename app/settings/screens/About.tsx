/*
 * Shows which location, company and content group this device belongs to, together with
 * synchronization and version rows, and leads to updating, disconnecting or resetting it. About
 * puts the page together and opens the action sheet, whose callbacks open a separate confirmation
 * dialog for disconnecting and for resetting. ConnectionRows loads its own data with a Relay
 * query. It also renames the device: a dialog returns the new name, a mutation stores it, and the
 * answer updates the cached device.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { ListItem, usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { getId } from "../../core/globalId";
import { getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
import { QueryState, useLiveQuery, useSave } from "../../graphql/client";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectDeviceAuthState, selectRelayLocationId } from "../../state/auth/deviceAuth";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import { AboutActionSheet } from "../components/about/AboutActionSheet";
import { ChangeDeviceNameModal } from "../components/about/ChangeDeviceNameModal";
import { InfoRow } from "../components/about/InfoRow";
import {
  DisconnectLocationConfirmationModal,
  ResetAppConfirmationModal,
} from "../components/about/ResetSettingsModal";
import { SyncRows } from "../components/about/SyncRows";
import { useEnsureMayDisconnect } from "../components/about/useEnsureMayDisconnect";
import { VersionRows } from "../components/about/VersionRows";
import type { About_changeDeviceName_Mutation } from "./__generated__/About_changeDeviceName_Mutation.graphql";
import type { AboutQuery } from "./__generated__/AboutQuery.graphql";

const aboutQuery = graphql`
  query AboutQuery($locationId: ID!, $mode: ModeInput!) {
    location(id: $locationId) {
      id
      name
      company {
        id
        name
      }
      contentGroup {
        id
        name
      }
    }
    devices(mode: $mode) {
      id
      name
    }
  }
`;

/**
 * Asks for id and name back, because Relay merges the answer into the cached record with that id.
 * Without them the row could go on showing the old name until the next fetch.
 */
const updateDeviceNameMutation = graphql`
  mutation About_changeDeviceName_Mutation($input: UpdateDeviceInput!) {
    updateDevice(input: $input) {
      device {
        id
        name
      }
    }
  }
`;

const About = () => {
  const { showPortal } = usePromisePortal();
  const ensureMayDisconnect = useEnsureMayDisconnect();
  // The connection is read at the moment of the press, not taken from the last render. Offline,
  // the check is skipped and the dialog opens at once. Online, it opens only if
  // ensureMayDisconnect agrees; otherwise the press ends here.
  const disconnect = async () => {
    // Without a connection the dialog refuses, so nobody types a PIN for that.
    if (!(await getState(selectIsDeviceOnline)) || (await ensureMayDisconnect()))
      showPortal(DisconnectLocationConfirmationModal);
  };
  const showActions = () =>
    showPortal(AboutActionSheet, {
      onDisconnectPressed: () => void disconnect(),
      onResetPressed: () => showPortal(ResetAppConfirmationModal),
    });
  return (
    <Page title={t("About")} parent={SETTINGS_ROOT}>
      <ConnectionRows />
      <SyncRows />
      <VersionRows />
      <ListItem left="tools" title={t("Update, disconnect or reset")} onPress={showActions} />
    </Page>
  );
};

const ConnectionRows = () => {
  const { showPortalAsync } = usePromisePortal();
  const { deviceId } = useSelector(selectDeviceAuthState);
  const query = useLiveQuery<AboutQuery>(aboutQuery, { locationId: useSelector(selectRelayLocationId) });
  const { save } = useSave(
    (commit, name: string) =>
      commit<About_changeDeviceName_Mutation>({
        mutation: updateDeviceNameMutation,
        variables: { name },
      }),
    { isTap: true, event: "DEVICE_NAME_NOT_SAVED", text: t("The name could not be saved.") },
  );
  // A result of undefined means that the dialog brought no new name, so nothing is sent.
  const rename = async (deviceName: string) => {
    const { data } = await showPortalAsync(ChangeDeviceNameModal, { deviceName });
    if (data !== undefined) await save(data);
  };
  return (
    <QueryState query={query} data={query.data?.location} inline>
      {({ name, company, contentGroup }) => {
        // The query brings a list of devices, so this one has to be picked by its id. The ids in
        // the answer are global ones, and getId brings them into the form of deviceId. If the
        // device is not in the list or has no name, the row and the rename dialog get an empty
        // text.
        const deviceName = query.data?.devices?.find(({ id }) => getId(id) === deviceId)?.name ?? "";
        return (
          <>
            <InfoRow name={t("Location")} value={name ?? ""} />
            <InfoRow name={t("Company")} value={company?.name ?? ""} />
            <InfoRow name={t("Content group")} value={contentGroup?.name ?? t("None")} />
            <InfoRow
              name={t("Device Name")}
              value={deviceName}
              action={{
                label: t("Change the device name"),
                icon: "pencil-outline",
                onPress: () => void rename(deviceName),
              }}
            />
          </>
        );
      }}
    </QueryState>
  );
};

export default About;
