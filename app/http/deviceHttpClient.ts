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

/**
 * The code can be a number or a text, so compare it with `hasStatus`. All other fields describe the device's
 * connection.
 */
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
  /** The caller gives the whole body, since each step of connecting a device sends other fields. */
  status: (body: JsonRecord, options?: HttpOptions) => request<DeviceStatusAnswer>(status, body, options),

  /** Tells whether the server can be reached by a connected device. */
  checkIn: (options?: HttpOptions) =>
    request<DeviceStatusAnswer>(
      { ...status, baseBody: appIdentity, injectBody: ["deviceId", "deviceKey"] },
      {},
      options,
    ),

  /** A wrong password doesn't fail the request: the answer has the `statusCode` INVALID_AUTH_CODE. */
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

  /** Asks where to upload a file that the server doesn't know yet. */
  getNewUploadInfo: (
    companyFileInfo: { readonly fileExtension: string; readonly type: number },
    options?: HttpOptions,
  ) => request<UploadInfo>(file(generateFileUploadCreds), { companyFileInfo }, options),

  getUploadInfo: (fileId: string, options?: HttpOptions) =>
    request<UploadInfo>(file(`${getUploadInfo}/${fileId}`), {}, options),

  /** The body of the answer is the address. */
  getDownloadUrl: (fileId: string, options?: HttpOptions) =>
    request(file(`${getDownloadURL}/${fileId}`, "any"), {}, options),
};
