/*
 * Shows the list of gateways, one gateway with its name form, or the form for a new one, and
 * switches between them by one view state instead of by routes. The start prop gives the first
 * view; after that the list, the forms and the back button change it through showHub, stopEditing
 * and goBack. Deleting is done here as well and ends by the same way back as the button.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { IconButton, useDimensions } from "../../../components";
import { ActionMenu } from "../../../components/ActionMenu";
import { confirm } from "../../../components/confirm";
import { MenuButton } from "../../../components/Menu";
import { Page } from "../../../components/Page";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useIsOffline, useSave } from "../../../graphql/client";
import { useHistory, useIsStillHere } from "../../../router";
import { SensorsLoadingCover } from "../../components/SensorsLoadingCover";
import { SensorsLocked } from "../../components/SensorsLocked";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { WhileOnline } from "../../components/WhileOnline";
import { DEFAULT_STRING_LIMIT, HUB_NAME_LIMIT_MOBILE } from "../../constants";
import { trimString } from "../../names";
import { SENSORS_PATH } from "../../paths";
import { selectMayAddDevices, selectMayRenameDevices, selectMayViewSensors } from "../../rights";
import type { ContentPage_online_Mutation } from "./__generated__/ContentPage_online_Mutation.graphql";
import { AddHubPage } from "./AddHubPage";
import { HubDetailsPage } from "./HubDetailsPage";
import { HubListContainer } from "./HubListContainer";

const deactivateSensorHub = graphql`
  mutation ContentPage_online_Mutation($input: DeactivateSensorHubInput!) {
    deactivateSensorHub(input: $input) {
      sensorHub {
        id
      }
    }
  }
`;

interface Hub {
  readonly id: string;
  readonly name: string;
  /** The gateway was deleted, so nothing can be done with it. */
  readonly isGone?: boolean;
}

interface View {
  /** The gateway on screen, or null for the list. */
  readonly hub: Hub | null;
  /** Somebody is changing the gateway's name. */
  readonly isEditing: boolean;
  /**
   * Stands for the LoRaWAN form only. The choice of a Bluetooth gateway leaves this page through
   * toAddBluetoothGateway.
   */
  readonly isAdding: boolean;
}

interface Props {
  /**
   * Read once, as the initial state. A later change of this prop doesn't move the page to another
   * view.
   */
  readonly start: View;
  /** The way back leads to the dashboard, not to the list. */
  readonly isFromDashboard: boolean;
}

/**
 * Also the base of other views: spreading it first makes sure that no flag of the previous view is
 * carried over.
 */
const LIST: View = { hub: null, isEditing: false, isAdding: false };

export const ContentPage = ({ start, isFromDashboard }: Props) => {
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const { toAddBluetoothGateway } = useSensorNavigation();
  const { isMobile } = useDimensions();
  const isOffline = useIsOffline();
  const mayView = useSelector(selectMayViewSensors);
  const mayAdd = useSelector(selectMayAddDevices);
  const mayRename = useSelector(selectMayRenameDevices);
  const [view, setView] = useState(start);
  const { hub } = view;
  // The start may ask for editing without naming a gateway. There is nothing to edit then, so the
  // flag is ignored.
  const isEditing = view.isEditing && hub !== null;
  const isList = !hub && !view.isAdding;

  // Must build on the current state. After a save the details page calls onRenamed and then
  // stopEditing in one go, and spreading the view of this render would put the old name back.
  const stopEditing = () => setView((current) => ({ ...current, isEditing: false }));
  // Copies only the id and the name, so isGone starts out unset for the gateway that is opened.
  const showHub = ({ id, name }: Hub) => setView({ ...LIST, hub: { id, name } });
  // Goes back one level at a time: from the name form to the gateway, from there to the list, and
  // from the list to the dashboard. Somebody who came from the dashboard skips the list, but still
  // leaves the name form first.
  const goBack = () => {
    if (isEditing) stopEditing();
    else if (isFromDashboard || isList) history.goUp(SENSORS_PATH);
    else setView(LIST);
  };

  // Deleting hangs on the right to add devices, the same one that decides whether the menu is
  // offered.
  const ensureMayDelete = useEnsureRight(
    selectMayAddDevices,
    t("You do not have permission to delete this gateway."),
  );
  // The gateway comes in as an argument, so the one deleted is the one the question was about,
  // whatever the view holds by then.
  const { save: deleteHub, isSaving: isDeleting } = useSave(
    async (commit, { id, name }: Hub) => {
      await commit<ContentPage_online_Mutation>({
        mutation: deactivateSensorHub,
        variables: { sensorHubId: id },
      });
      // The message appears even when the person has moved on, but only somebody who is still here
      // is taken back.
      SnackbarManager.show(t("%{name} was deleted.", { name }));
      if (isStillHere()) goBack();
    },
    {
      ensure: ensureMayDelete,
      event: "GATEWAY_NOT_DELETED",
      text: t("The gateway could not be deleted. It still works."),
      log: logSensors,
      isTap: true,
    },
  );
  // Nothing is sent unless the dialog is confirmed. After a failed deletion the view is unchanged,
  // so the gateway stays on the screen.
  const askAndDelete = async (asked: Hub) => {
    const isSure = await confirm({
      title: t("Delete this Gateway?"),
      text: t("Sensors that only this gateway hears will not report any more."),
      confirmText: t("Delete"),
    });
    if (isSure) await deleteHub(asked);
  };

  // Editing is asked about first because a gateway is set then too, and its name would otherwise
  // be the title of the form.
  const getTitle = (): string => {
    if (isEditing) return t("Edit Gateway");
    if (view.isAdding) return t("Add Gateway");
    if (hub) return trimString(hub.name || null, isMobile ? HUB_NAME_LIMIT_MOBILE : DEFAULT_STRING_LIMIT);
    return t("Gateways");
  };
  // Offline, during a deletion and for a deleted gateway there are no actions at all, so a second
  // deletion can't be started from the menu. TypeScript also learns from this constant that hub
  // isn't null where the menu passes it on.
  const hasActions = hub !== null && !hub.isGone && !isEditing && !isOffline && !isDeleting;
  return (
    <Page
      title={getTitle()}
      parent={goBack}
      scrolls={false}
      actions={
        hasActions && [
          mayRename && (
            <IconButton
              key="rename"
              iconName="pencil"
              accessibilityLabel={t("Edit name")}
              onPress={() => setView({ ...view, isEditing: true })}
            />
          ),
          mayAdd && (
            <MenuButton
              key="menu"
              options={[{ text: t("Delete"), iconName: "delete", onPress: () => void askAndDelete(hub) }]}
            />
          ),
        ]
      }
    >
      <WhileOnline>
        <SensorsLoadingCover isLoading={isDeleting}>
          {hub && (
            <HubDetailsPage
              hubId={hub.id}
              name={hub.name}
              isEditing={isEditing}
              stopEditing={stopEditing}
              onRenamed={(name) => setView((current) => ({ ...current, hub: { ...hub, name } }))}
              onGone={() => setView((current) => ({ ...current, hub: { ...hub, isGone: true } }))}
            />
          )}
          {!hub && view.isAdding && <AddHubPage onCancel={goBack} onAdded={showHub} />}
          {isList && (
            <>
              {mayView ? <HubListContainer onOpen={showHub} /> : <SensorsLocked />}
              {mayAdd && (
                <ActionMenu
                  actions={[
                    { id: "BLUETOOTH", icon: "bluetooth-connect", label: t("BLUETOOTH GATEWAY") },
                    { id: "LORA", icon: "access-point", label: t("LORA GATEWAY") },
                  ]}
                  onPress={(id) =>
                    id === "LORA" ? setView({ ...LIST, isAdding: true }) : toAddBluetoothGateway()
                  }
                />
              )}
            </>
          )}
        </SensorsLoadingCover>
      </WhileOnline>
    </Page>
  );
};
