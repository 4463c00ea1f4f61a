/*
 * Starts a Bluetooth search when the page appears, lists the gateways found so far, and cancels
 * the search when the page goes. The devices and the state of the search come from the store, so
 * the list grows while the search runs. A tap on a gateway writes its device id and its address
 * into the set-up and moves on to the network step.
 */
import { Fragment, useLayoutEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { selectObstacle } from "../../../bluetooth/components/probeStatus";
import {
  cancelDeviceDiscovery,
  makeSelectDevicesInGroup,
  selectBleDiscoveryStatus,
  selectBleStatus,
} from "../../../bluetooth/state/ble";
import type { BleDevice } from "../../../bluetooth/state/bleDevices";
import { Button, Divider, ListItem, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { FindDevices } from "../../../components/FindDevices";
import { Spinner } from "../../../components/Spinner";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { discoverSensorHubs, SENSOR_HUB_GROUP_ID } from "../../state/gatewaySetup";
import { getMacAddress } from "./macAddress";
import type { StepProps } from "./setup";

/** Lists the gateways nearby that wait to be set up. */
export const DiscoverHubPage = ({ change }: StepProps) => {
  const dispatch = useDispatch();
  // React calls the function at the first render and keeps the selector it returns, so later
  // renders use the same one instead of making another.
  const [selectDevicesInGroup] = useState(makeSelectDevicesInGroup);
  const hubs = useSelector((state: State) => selectDevicesInGroup(state, SENSOR_HUB_GROUP_ID));
  const obstacle = useSelector(selectObstacle);
  // The search waits for the adapter's state, and looks the same to people.
  const isStarting = useSelector(selectBleStatus) === "BLE_UNINITIALIZED";
  // In both states the spinner shows and "Search again" is disabled, so a second search can't be
  // started on top of one that is about to begin.
  const isDiscovering = useSelector(selectBleDiscoveryStatus) === "BLE_DISCOVERY_STARTED" || isStarting;
  const search = () => dispatch(discoverSensorHubs());
  // A layout effect, so that nobody sees the result of the last search first.
  useLayoutEffect(() => {
    dispatch(discoverSensorHubs());
    // Runs also when a gateway is chosen, since that replaces this page.
    return () => void dispatch(cancelDeviceDiscovery());
  }, [dispatch]);
  return (
    <>
      <DialogBox.Content paddingHorizontal={0} style={{ gap: 0 }}>
        <HubList
          data={hubs}
          isDiscovering={isDiscovering}
          obstacle={obstacle}
          onSelectHub={(hub, hubWifiMacAddress) => change({ step: "NETWORK", hub, hubWifiMacAddress })}
        />
      </DialogBox.Content>
      <DialogBox.Footer>
        <FindDevices kind="gateway" onChosen={search} />
        <Button asLink disabled={isDiscovering} onPress={search}>
          {t("Search again")}
        </Button>
      </DialogBox.Footer>
    </>
  );
};

interface HubListProps {
  readonly data: readonly BleDevice[];
  readonly isDiscovering: boolean;
  /** The reason why nothing can be found. */
  readonly obstacle: string | undefined;
  /**
   * The address is an empty text when it couldn't be read. Such a gateway can still be chosen.
   */
  readonly onSelectHub: (hub: string, hubWifiMacAddress: string) => void;
}

/**
 * At most one message stands below the devices, chosen in this order: the obstacle, the spinner,
 * the notice that nothing was found. The notice also needs an empty list, so after a search that
 * found two gateways nothing follows them.
 */
const HubList = ({ data, isDiscovering, obstacle, onSelectHub }: HubListProps) => (
  <>
    {data.map((device, index) => {
      const address = getMacAddress(device);
      return (
        <Fragment key={device.deviceUuid}>
          {index > 0 && <Divider />}
          <ListItem
            title={address || t("Hub (Unknown ID)")}
            description={
              address
                ? undefined
                : t(
                    "This device can't read its address. If it has a serial number, set it up on another device.",
                  )
            }
            descriptionNumberOfLines={0}
            left="access-point"
            onPress={() => onSelectHub(device.deviceUuid, address)}
          />
        </Fragment>
      );
    })}
    {obstacle ? (
      <Text role="alert" style={TEXT}>
        {obstacle}
      </Text>
    ) : isDiscovering ? (
      <Spinner aria-label={t("Looking for gateways")} style={TEXT} />
    ) : (
      data.length === 0 && (
        <Text role="status" style={TEXT}>
          {t(
            "Discovery finished, no gateways found. Try resetting the bluetooth on this device and make sure it is close enough to the gateway. It may help to restart the app or gateway.",
          )}
        </Text>
      )
    )}
  </>
);

/**
 * The dialog's content has no horizontal padding on this page, so the messages bring their own.
 */
const TEXT = { paddingHorizontal: 24, paddingVertical: 16 };
