import {
  deviceStatus,
  generateFileUploadCreds,
  getAuthCodes,
  getDownloadURL,
  getUploadInfo,
} from "../core/constants";
import type { JsonRecord } from "../core/records/json";
import { appIdentity, deviceCredentials, type Endpoint, request } from "./endpoint";
import type { HttpOptions } from "./httpClient";

/** Codes come as number or text: compare them as text. Any further field belongs to the device's connection. */
interface DeviceStatusAnswer extends JsonRecord {
  readonly statusCode?: number | string;
}

interface AuthCodesAnswer {
  readonly statusCode?: number | string;
  readonly access?: readonly {
    readonly locations: readonly { readonly authCode: string; readonly locationName: string }[];
  }[];
}

export interface UploadInfo {
  readonly presignedInfo?: {
    readonly url: string;
    readonly headers: readonly { readonly name: string; readonly value: string }[];
    readonly stringToSign: string;
  };
  readonly s3Bucket?: string;
  readonly s3File?: string;
  readonly errors?: unknown;
}

const status: Endpoint = {
  method: "post",
  endpoint: `{domain}${deviceStatus}`,
  answerFields: ["statusCode"],
};
const authCodes: Endpoint = {
  method: "post",
  endpoint: `{domain}${getAuthCodes}`,
  answerFields: ["statusCode", "access"],
};
const deactivate: Endpoint = {
  method: "post",
  endpoint: "{domain}/api/DeactivateConnectedDevices",
  answer: "any",
};
const file = (path: string, answer?: Endpoint["answer"]): Endpoint => ({
  method: "post",
  endpoint: `{domain}${path}`,
  baseBody: appIdentity,
  injectBody: deviceCredentials,
  answer,
});

export const DeviceHttpClient = {
  /** The body is the caller's whole: each step of connecting a device sends other fields. */
  status: (body: JsonRecord, options?: HttpOptions) => request<DeviceStatusAnswer>(status, body, options),

  /** A connected device asks whether the server is there. */
  checkIn: (options?: HttpOptions) =>
    request<DeviceStatusAnswer>(
      { ...status, baseBody: appIdentity, injectBody: ["deviceId", "deviceKey"] },
      {},
      options,
    ),

  /** A wrong password is an answer too, with `statusCode` INVALID_AUTH_CODE. */
  getAuthCodes: (email: string, password: string, options?: HttpOptions) =>
    request<AuthCodesAnswer>(authCodes, { email, password }, options),

  deactivate: (
    removeDeviceIds: readonly string[],
    caller: { readonly deviceId: string; readonly deviceKey: string },
    options?: HttpOptions,
  ) =>
    request(
      deactivate,
      { removeDeviceIds, deviceId: caller.deviceId, deviceKey: caller.deviceKey, uniqId: caller.deviceId },
      options,
    ),

  /** Where to put a file that the server doesn't know yet. */
  getNewUploadInfo: (
    companyFileInfo: { readonly fileExtension: string; readonly type: number },
    options?: HttpOptions,
  ) => request<UploadInfo>(file(generateFileUploadCreds), { companyFileInfo }, options),

  getUploadInfo: (fileId: string, options?: HttpOptions) =>
    request<UploadInfo>(file(`${getUploadInfo}/${fileId}`), {}, options),

  /** The answer's body is the address itself. */
  getDownloadUrl: (fileId: string, options?: HttpOptions) =>
    request(file(`${getDownloadURL}/${fileId}`, "any"), {}, options),
};
