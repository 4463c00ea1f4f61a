import { getCodePushPatchVersion, getDeviceModel } from "../core/application/appInfo";
import { defaultTimeout, domain, feedbackForm } from "../core/constants";
import { getId } from "../core/globalId";
import { getState } from "../core/store/bridge";
import { getFullName } from "../core/text/names";
import { HttpError, plainClient } from "../http";
import { device } from "../platform/device";
import { selectDeviceAuthState } from "../state/auth/deviceAuth";
import { selectAuthedPerson } from "../state/auth/personAuth";

// The maker's form is on another website. Its address and the names of its fields are settings of the build.

const FORM = domain + feedbackForm;

/** The form's names for the fields, in the order in which they are sent. */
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

/** The fields that are sent with the text: the person, the location and the device. */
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

/** Characters. The text is sent in an address, whose length is limited. */
export const LONGEST_FEEDBACK = 1500;

/** Sends the signed-in person's opinion to the maker. Fails when it didn't arrive, or nobody knows whether it did. */
export const sendFeedback = async (feedback: string, contact: Contact): Promise<void> => {
  const url = getFeedbackFormUrl({ feedback, ...(await describeSender(contact)) });
  try {
    await plainClient.post(url, undefined, { timeout: defaultTimeout });
  } catch (error) {
    const { message, response } = error as HttpError;
    // Without the query of the address, since it contains e-mail and phone number, and errors are logged.
    throw new HttpError(message, { method: "post", url: FORM }, response);
  }
};
