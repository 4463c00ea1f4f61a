/*
 * Asks whether a review prompt is due before an answer, right after it and a month later, using a
 * clock that the test moves forward itself. The answer applies to one module and leaves the other
 * open.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf } from "../demo/location";

const DAY = 24 * 3600 * 1000;
/**
 * The server's clock reads this variable at each call, so changing it moves the server's time as
 * well.
 */
let now = new Date(2026, 2, 12, 18, 30).getTime();
const server = await startLocalServer({ clock: { now: () => now } });
const signIn = () => signInPerson(server.address, personIdOf("Priya Raman"));

type Person = Awaited<ReturnType<typeof signIn>>;
const mayAsk = async ({ ask, device }: Person, module: string) => {
  const mode = `{ mode: "LOCATION", id: "${toGlobalId("Location", device.locationId ?? "")}" }`;
  const { data } = await ask(
    `{ reviewPromptStatus(module: ${module}, mode: ${mode}) { canShowReview canShowModal } }`,
  );
  return data?.reviewPromptStatus;
};
const nothing = { canShowReview: false, canShowModal: false };
const question = { canShowReview: false, canShowModal: true };

test("whoever has answered is left alone for a month, and asked for the store if they like it", async () => {
  const priya = await signIn();
  expect(await mayAsk(priya, "SENSORS")).toEqual(question);
  // This must be the last question before the answer, which names no module and is stored for the
  // one asked about last.
  expect(await mayAsk(priya, "SCHEDULING")).toEqual(question);
  await priya.mutate("createReviewHistory { reviewHistory { id } }", {
    status: "LIKE_APP",
    timestamp: now / 1000,
  });
  expect(await mayAsk(priya, "SCHEDULING")).toEqual(nothing);
  expect(await mayAsk(priya, "SENSORS")).toEqual(question);
  // One day more than the pause of 30 days.
  now += 31 * DAY;
  expect(await mayAsk(await signIn(), "SCHEDULING")).toEqual({ canShowReview: true, canShowModal: false });
});
