/*
 * Sends a stored file through `putFile` while `fetch` is replaced by a recorder, then reads the
 * headers and body off the recorded request.
 */
import { expect, test, vi } from "vitest";
import { files } from "../../platform/files";
import { putFile } from "./uploadFile";

test("a photo travels with the headers that the file store has signed, and no others", async () => {
  await files.write("media/photo.jpg", "photo");
  const photo = await files.uploadSource("media/photo.jpg");
  const sent: Request[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (...call) => {
    sent.push(new Request(...call));
    return new Response();
  });
  const url = "https://files.example/photo";
  const presignedInfo = { url, headers: [], stringToSign: "x-amz-acl:private" };
  await putFile({ presignedInfo, s3Bucket: "files", s3File: "photo" }, photo);
  // No signed headers are given, so the one entry comes from finding "private" in the string to
  // sign. A type left on the blob would show up as a second entry.
  expect(sent.map(({ headers }) => [...headers])).toEqual([[["x-amz-acl", "private"]]]);
  expect(await sent[0]?.text()).toBe("photo");
});
