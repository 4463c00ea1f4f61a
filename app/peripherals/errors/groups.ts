/*
 * Defines the errors about devices, in one group per interface or source, with the texts that
 * people see. `ErrorCode` collects the messages of these groups in one map, and a code that is not
 * in it gets an empty text, so a new group must also be added to the list there. Fixed texts go
 * through `t` once, when this module loads. Texts with placeholders are functions and go through
 * it when an error is created, with the `vars` given to `ErrorCode`, whose keys must match the
 * names inside %{...}.
 */
import { t } from "../../core/translator";
import { defineError, defineErrorGroup } from "./defineErrorGroup";

/**
 * The adapter being off is called POWER_OFF here but POWERED_OFF in the BLE group, so code that
 * reports both, such as `updateInterface`, has to take each name from its own group. Names that do
 * occur in both, such as DEVICE_NOT_FOUND, still differ as codes: BT_DEVICE_NOT_FOUND and
 * BLE_DEVICE_NOT_FOUND.
 */
export const BTErrors = defineErrorGroup("BT", [
  defineError("POWER_OFF", t("Bluetooth appears to be off on this device.")),
  defineError("PERMISSION_DENIED", t("The user denied permission to access bluetooth.")),
  defineError("UNAVAILABLE", t("Bluetooth appears to be unavailable on this device.")),
  defineError("DEVICE_NOT_FOUND", (vars) =>
    t("'%{deviceName}' could not be found while trying to '%{action}.'", vars),
  ),
  defineError("DEVICE_NOT_CONNECTED", (vars) => t("The device '%{deviceName}' was not connected.", vars)),
  defineError("MISSING_PARAMS", (vars) =>
    t("The parameter(s) '%{params}' were missing while attempting to '%{action}' to '%{deviceName}'", vars),
  ),
  defineError("CONNECT_FAILED", (vars) =>
    t("An unknown error occurred while trying to connect to '%{deviceName}'.", vars),
  ),
  defineError("SEND_FAILED", (vars) =>
    t("Message send to the device '%{deviceName}' failed for an unknown reason.", vars),
  ),
  defineError("PAIR_FAILED", (vars) => t("The device %{deviceName} failed to pair.", vars)),
]);

/**
 * The start of the BLE interface turns adapter states into POWERED_OFF, PERMISSION_DENIED and
 * UNSUPPORTED, and uses UNAVAILABLE for other states, so renaming one of these means changing it
 * there too. DISCOVERY_FAILED needs `discovery` besides the device's name: with "services" and
 * "Probe" it reads "An error occurred while trying to discover services for device 'Probe'".
 */
export const BLEErrors = defineErrorGroup("BLE", [
  defineError("POWERED_OFF", t("Bluetooth appears to be off on this device.")),
  defineError("PERMISSION_DENIED", t("The user denied permission to access bluetooth.")),
  defineError("UNAVAILABLE", t("Bluetooth appears to be unavailable on this device.")),
  defineError("UNSUPPORTED", t("Your version of Android does not support Bluetooth Low Energy")),
  defineError("DEVICE_NOT_FOUND", (vars) =>
    t("'%{deviceName}' could not be found while trying to '%{action}'.", vars),
  ),
  defineError("MISSING_PARAMS", (vars) =>
    t("The parameter(s) '%{params}' were missing while attempting to '%{action}' to '%{deviceName}'", vars),
  ),
  defineError("INVALID_PARAM", (vars) =>
    t(
      "The parameter '%{param}' was invalid while attempting to '%{action}' to '%{deviceName}': %{error}",
      vars,
    ),
  ),
  defineError("CONNECT_FAILED", (vars) =>
    t("The following error occurred while trying to connect to '%{deviceName}': %{why}.", vars),
  ),
  defineError("WRITE_FAILED", (vars) =>
    t("An error occurred while trying to send a message to '%{deviceName}'.", vars),
  ),
  defineError("READ_FAILED", (vars) =>
    t("An error occurred while trying to read a message from '%{deviceName}'.", vars),
  ),
  defineError("DISCOVERY_FAILED", (vars) =>
    t("An error occurred while trying to discover %{discovery} for device '%{deviceName}'", vars),
  ),
]);

/** Errors of the device manager itself. */
export const CoreErrors = defineErrorGroup("CORE", [
  defineError("UNKNOWN", t("An unknown error occurred, Please try again later.")),
  defineError("CONNECT_FAILED", (vars) => t("Could not connect to device '%{deviceName}'", vars)),
  defineError("SEND_FAILED", (vars) =>
    t("Could not send message '%{message}' to device '%{deviceName}'", vars),
  ),
  /** The message may have arrived completely, so people decide whether to send it again. */
  defineError("NOT_CONFIRMED", (vars) =>
    t("'%{deviceName}' has not confirmed what was sent to it. It may have arrived.", vars),
  ),
  defineError("DEVICE_NOT_FOUND", t("Could not find device")),
  defineError("NOT_AVAILABLE", t("Not available.")),
  defineError("REQUEST_TIMED_OUT", t("Request timed out")),
  defineError("NOT_IMPLEMENTED", (vars) => t("'%{name}' has not been implemented", vars)),
  defineError("REQUEST_FAILED", "The request failed for multiple or an unknown reason"),
]);

/**
 * SEND_FAILED and WRITE_FAILED have the same text, so a person who sees the message cannot tell
 * them apart, and code has to compare USB_SEND_FAILED with USB_WRITE_FAILED. DEVICE_NOT_FOUND
 * needs an `action` as well as `deviceName`; the other texts with placeholders here need the name
 * alone.
 */
export const USBErrors = defineErrorGroup("USB", [
  defineError("INIT_FAILED", t("Failed to connect to USB service.")),
  defineError("PERMISSION_DENIED", t("The user denied permission to access USB.")),
  defineError("PERMISSION_NOT_GRANTED", t("The user did not grant permission to access USB.")),
  defineError("DEVICE_NOT_FOUND", (vars) =>
    t("'%{deviceName}' could not be found while trying to '%{action}'.", vars),
  ),
  defineError("SEND_FAILED", (vars) =>
    t("Message sent to the device '%{deviceName}' failed for an unknown reason.", vars),
  ),
  defineError("WRITE_FAILED", (vars) =>
    t("Message sent to the device '%{deviceName}' failed for an unknown reason.", vars),
  ),
  defineError("DEVICE_NOT_CONNECTED", (vars) => t("The device '%{deviceName}' was not connected.", vars)),
  defineError("CONNECT_FAILED", (vars) =>
    t("An unknown error occurred while trying to connect to '%{deviceName}'.", vars),
  ),
  defineError("READ_FAILED", (vars) =>
    t("Failed to read message from the USB device '%{deviceName}'.", vars),
  ),
]);

/**
 * These texts are all fixed, so `vars` given with such an error stay on it but do not show in its
 * message. WRONG_SOCKET_TYPE, CONNECT_FAILED and WRONG_IP_ADDRESS read alike, and so do the two
 * SOCKET errors, which leaves the code as the way to learn the cause. The codes keep the mixed
 * case of the group, as in "WiFi_CONNECT_FAILED".
 */
export const WiFiErrors = defineErrorGroup("WiFi", [
  defineError("POWER_OFF", t("WiFi appears to be off on this device")),
  defineError("WRONG_SOCKET_TYPE", t("Could not connect to the device")),
  defineError("CONNECT_FAILED", t("Could not connect to the device")),
  defineError("SOCKET_NOT_CONNECTED", t("An error occurred while disconnecting the device over WiFi")),
  defineError("SOCKET_NOT_FOUND", t("An error occurred while disconnecting the device over WiFi")),
  defineError("SEND_FAILED", t("Unable to send a message to the device over WiFi")),
  defineError("WRONG_IP_ADDRESS", t("Could not connect to the device")),
]);

/** Errors in printers' answers. */
export const ZebraErrors = defineErrorGroup("ZEBRA", [
  defineError(
    "DETAILS_PARSE",
    t("Could not understand the format of the response given by printer details."),
  ),
  defineError("SEND_FAILED", t("Failed to send printer details message.")),
]);

/** Errors that all interfaces share. */
export const InterfaceErrors = defineErrorGroup("INTERFACE", [
  /** This device lacks the interface, so trying again is of no use. */
  defineError("NOT_AVAILABLE", "This interface is not available on this device."),
]);
