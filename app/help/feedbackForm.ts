import { getCodePushPatchVersion, getDeviceModel } from "../core/application/appInfo";
import { defaultTimeout, domain, feedbackForm } from "../core/constants";
import { getId } from "../core/globalId";
import { getState } from "../core/store/bridge";
import { getFullName } from "../core/text/names";
import { HttpError, plainClient } from "../http";
import { device } from "../platform/device";
import { selectDeviceAuthState } from "../state/auth/deviceAuth";
import { selectAuthedPerson } from "../state/auth/personAuth";

// The maker's form lies outside. Its address and the names of its fields are settings of the build.

const FORM = domain + feedbackForm;

/** In the order in which they are sent. */
const FIELDS = {
  feedback: "entry.587754404",
  companyName: "entry.819082304",
  companyId: "entry.1998606520",
  locationName: "entry.1002873264",
  locationId: "entry.556548978",
  deviceName: "entry.2029451010",
  deviceId: "entry.491849157",
  appVersion: "entry.1129583036",
  OS: "entry.1455108405",
  deviceModel: "entry.1954045129",
  subscriptionType: "entry.1130705897",
  personId: "entry.892125390",
  PersonEmail: "entry.1758153996",
  PersonPhoneNumber: "entry.686712948",
  PersonName: "entry.641027491",
  submit: "submit",
} as const;

type FeedbackValues = Readonly<Record<keyof typeof FIELDS, string | null>>;

const getFeedbackFormUrl = (values: FeedbackValues): string => {
  const fields = Object.entries(FIELDS) as [keyof typeof FIELDS, string][];
  const pairs = fields.map(([field, key]) => `${key}=${encodeURIComponent(values[field] ?? "")}`);
  return `${FORM}?${pairs.join("&")}`;
};

interface Contact {
  readonly email: string | null;
  readonly phoneNumber: string | null;
}

/** All that is sent with the text: who says it, where, and with what. */
const describeSender = async ({ email, phoneNumber }: Contact): Promise<Omit<FeedbackValues, "feedback">> => {
  const {
    companyName,
    companyId,
    locationName,
    locationId,
    deviceName,
    deviceId,
    invoiceItemTypeCategoryName,
  } = await getState(selectDeviceAuthState);
  const person = await getState(selectAuthedPerson);
  const patch = await getCodePushPatchVersion();
  const { version, systemName, systemVersion } = device.info;
  return {
    companyName,
    companyId,
    locationName,
    locationId,
    deviceName,
    deviceId,
    appVersion: patch === undefined ? version : `${version}-${patch}`,
    OS: `${systemName} ${systemVersion}`,
    deviceModel: getDeviceModel(),
    subscriptionType: invoiceItemTypeCategoryName,
    personId: getId(person.id),
    PersonEmail: email,
    PersonPhoneNumber: phoneNumber,
    PersonName: getFullName(person),
    submit: "Submit",
  };
};

/** It travels in an address, which cannot have any length. */
export const LONGEST_FEEDBACK = 1500;

/** Tells the maker what the signed-in person thinks. Fails when it did not arrive, or nobody knows. */
export const sendFeedback = async (feedback: string, contact: Contact): Promise<void> => {
  const url = getFeedbackFormUrl({ feedback, ...(await describeSender(contact)) });
  try {
    await plainClient.post(url, undefined, { timeout: defaultTimeout });
  } catch (error) {
    const { message, response } = error as HttpError;
    // The whole address holds e-mail and phone number: nothing for a log.
    throw new HttpError(message, { method: "post", url: FORM }, response);
  }
};
