/*
 * Turns the server's error messages into translated text for adding a sensor and for replacing its
 * hardware. Each of the two tasks has an ordered table that pairs a code with a test on the
 * message; findReason walks the table, and a switch picks the text for the code it finds. The same
 * tables also answer the yes-or-no questions about an inactive sensor and about hardware that is
 * already assigned. For assigned hardware, describeSwap takes the other sensor's name out of the
 * message and words the question.
 */
import { SUPPORT_NUMBER } from "../../../core/application/support";
import { t } from "../../../core/translator";
import { UNAUTHORIZED } from "../../../graphql/client/readAnswer";
import { trimPaddedZeros } from "../../devices";

type Reasons<Code extends string> = readonly (readonly [
  code: Code,
  isSaidBy: (message: string) => boolean,
])[];

/** Finds the reason in the server's words. The first that fits counts. */
const findReason = <Code extends string>(reasons: Reasons<Code>, message: string): Code | undefined =>
  reasons.find(([, isSaidBy]) => isSaidBy(message))?.[0];

/**
 * These texts are functions so that t runs when a text is asked for, not once while the module
 * loads.
 */
const noPermission = () => t("Sorry. You do not have permission to edit this sensor.");
export const getInactiveText = () => t("Sensor is inactive.");
const unknown = () => t("Error Unknown.");

/**
 * The order decides when several tests fit: a message with both "required" and "isActive" counts
 * as ID_REQUIRED. The tests with includes heed case, while those with the i flag don't. "as const
 * satisfies" keeps the codes as literal types, so the compiler checks the cases of the switch
 * against them.
 */
const whenAdding = [
  ["ID_REQUIRED", (message) => message.includes("required")],
  ["BELONG_TO_COMPANY", (message) => /sensor belongs to another company/i.test(message)],
  ["NO_CONFIGURED_DEVICE", (message) => /SensorConfiguration|Unsupported/.test(message)],
  [
    "NO_PERMISSION",
    (message) => message === UNAUTHORIZED || /you must belong to the location/i.test(message),
  ],
  ["SENSOR_IS_INACTIVE", (message) => message.includes("isActive")],
] as const satisfies Reasons<string>;

export const isInactiveSensor = (message: string): boolean =>
  findReason(whenAdding, message) === "SENSOR_IS_INACTIVE";

/** Explains why a sensor was not added. */
export const explainAddError = (message: string, sensorId: string): string => {
  switch (findReason(whenAdding, message)) {
    case "ID_REQUIRED":
      return t("A LoRa Sensor ID is required to add a LoRa sensor.");
    case "BELONG_TO_COMPANY":
      return t(
        "Sensor ID: %{sensorId} is already in use at another company. This sensor must first be removed from that company. Please contact Kevra customer service for additional help at %{supportNumber}.",
        { sensorId, supportNumber: SUPPORT_NUMBER },
      );
    case "NO_CONFIGURED_DEVICE":
      return t(
        "This sensor has not been preconfigured for Kevra. Please contact Kevra customer service for additional help at %{supportNumber}.",
        { supportNumber: SUPPORT_NUMBER },
      );
    case "NO_PERMISSION":
      return noPermission();
    case "SENSOR_IS_INACTIVE":
      return getInactiveText();
    // Also reached when no test fits, because findReason then gives undefined.
    default:
      return unknown();
  }
};

/**
 * From narrow to wide: the entry that needs both "find" and "system" must stay above the one that
 * needs "find" alone, which would otherwise take its messages. "active" also fits "inactive", as
 * it is a plain search within the text.
 */
const whenReplacing = [
  ["NO_CONFIGURED_DEVICE", (message) => message.includes("find") && message.includes("system")],
  ["SENSOR_NOT_FOUND", (message) => message.includes("find")],
  ["NO_PERMISSION", (message) => message === UNAUTHORIZED || message.includes("permission")],
  ["SENSOR_IS_INACTIVE", (message) => message.includes("active")],
  ["SENSOR_HARDWARE_ASSIGNED", (message) => message.includes("assigned")],
] as const satisfies Reasons<string>;

export const isHardwareAssigned = (message: string): boolean =>
  findReason(whenReplacing, message) === "SENSOR_HARDWARE_ASSIGNED";

/** Explains why a sensor was not replaced. */
export const explainReplaceError = (message: string, sensorId: string): string => {
  // SENSOR_HARDWARE_ASSIGNED has no case of its own and ends in the default. That answer can be
  // continued past, so isHardwareAssigned has to be asked first if the swap is to be offered.
  switch (findReason(whenReplacing, message)) {
    case "NO_CONFIGURED_DEVICE":
      return [
        t(
          "%{sensorId} was not found in our system. Please confirm that you scanned or entered the correct ID and, if it is a Bluetooth sensor, that it is in range of a Kevra gateway.",
          { sensorId },
        ),
        t("Contact Kevra customer service for additional help at %{supportNumber}.", {
          supportNumber: SUPPORT_NUMBER,
        }),
      ].join("\n\n");
    case "SENSOR_NOT_FOUND":
      return t("Sensor Not Found");
    case "NO_PERMISSION":
      return noPermission();
    case "SENSOR_IS_INACTIVE":
      return getInactiveText();
    default:
      return unknown();
  }
};

/** The name in a message such as "... assigned to: Walk-in cooler See ...". */
const findOtherName = (message: string): string =>
  (message.slice(message.lastIndexOf(":") + 1).split(/\s(?=See)/)[0] ?? "").trim();

/** Explains what happens when the hardware of another sensor is used. */
export const describeSwap = (message: string, hardwareId: string, thisSensorName: string): string => {
  // Brings the entered ID into the form that people read: " 00A1B2 " becomes "00a1b2" and then
  // "a1b2".
  const userReadableId = trimPaddedZeros(hardwareId.trim().toLowerCase());
  const otherSensorName = findOtherName(message);
  // Without a colon, lastIndexOf gives -1 and the slice starts at 0, so the whole message can come
  // back as the "name". A result as long as the message therefore counts as no name, and the ID
  // stands alone.
  const isNamed = otherSensorName !== "" && otherSensorName.length < message.length;
  const otherSensorAlias = isNamed
    ? t("%{otherSensorName} (%{userReadableId})", { otherSensorName, userReadableId })
    : userReadableId;
  return [
    t("The sensor %{otherSensorAlias} is already in use.", { otherSensorAlias }),
    t(
      "By continuing, the sensor hardware will be swapped, and %{userReadableId} will now be associated with %{thisSensorName}.",
      { userReadableId, thisSensorName },
    ),
  ].join("\n\n");
};
