import { retryEffect } from "../../core/async/retry";
import { uploadDownloadTimeout } from "../../core/constants";
import { HttpError, plainClient, type UploadInfo } from "../../http";
import { checkIsSignInPage, SIGN_IN_REQUIRED } from "../../platform/files/signInPage";
import { type FileToUpload, getAwsInfo } from "./presignedAddress";

const TRIES = 10;
/** Slower uploads are given up. */
const BYTES_PER_MILLISECOND = 4;

export interface UploadPlace {
  readonly presignedInfo: NonNullable<UploadInfo["presignedInfo"]>;
  readonly s3Bucket: string;
  readonly s3File: string;
}

/** The file store has answered, but not taken the file. */
export class UploadRefusedError extends Error {
  override readonly name = "UploadRefusedError";

  constructor(status: number) {
    super(`Failed to upload because of ${status} status code from S3`);
  }
}

export const requestPlace = async (file: FileToUpload): Promise<UploadPlace> => {
  const info = await getAwsInfo(file);
  if (!info?.presignedInfo || !info.s3Bucket || !info.s3File || info.errors)
    throw new Error("uploadFile could not getAwsUrl");
  return info as UploadPlace;
};

const aclOf = (stringToSign = ""): Readonly<Record<string, string>> => {
  const acl = ["public-read", "private"].find((value) => stringToSign.includes(value));
  return acl ? { "x-amz-acl": acl } : {};
};

const send = async ({ presignedInfo }: UploadPlace, content: Blob): Promise<number> => {
  const { url, headers, stringToSign } = presignedInfo;
  try {
    // Without its type, which would travel as a header that nobody has signed.
    const answer = await plainClient.put(url, content.slice(0, content.size, ""), {
      headers: {
        ...Object.fromEntries(headers.map(({ name, value }) => [name, value])),
        ...aclOf(stringToSign),
      },
      timeout: uploadDownloadTimeout + content.size / BYTES_PER_MILLISECOND,
    });
    // The file store never answers in JSON, as some guest networks do.
    const isJson = typeof answer.data !== "string";
    return isJson || checkIsSignInPage(answer.headers["content-type"], url)
      ? SIGN_IN_REQUIRED
      : answer.status;
  } catch (error) {
    if (error instanceof HttpError && error.response) return error.response.status;
    throw error;
  }
};

export const putFile = async (place: UploadPlace, content: Blob): Promise<void> => {
  const status = await retryEffect(() => send(place, content), TRIES);
  if (status !== 200) throw new UploadRefusedError(status);
};

/** Uploads a file to the file store, and gives its place there. */
export const uploadFile = async (file: FileToUpload, content: Blob): Promise<UploadPlace> => {
  const place = await requestPlace(file);
  await putFile(place, content);
  return place;
};
