/*
 * Runs the review question in a browser, from a button press to what the server is told. `approve`
 * draws a screen whose button calls `requestReview`, and `answerOnline` replaces the network's
 * answer with a small GraphQL server that notes the modules and statuses it receives. Call
 * `answerOnline` before `approve`, or the press meets whatever answer the network had before.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { Button } from "../components";
import { graphQLApiPath } from "../core/constants";
import { storeReview } from "../platform/storeReview";
import { DeviceMode, deviceAuthResponse } from "../state/auth/deviceAuth";
import type { Fields } from "../testing/answers";
import { driveClock } from "../testing/clock";
import { fakeNetwork, graphQLServer } from "../testing/network";
import { drawScreen } from "../testing/screen";
import { SchedulingReviewModal } from "./components/SchedulingReviewModal";
import { useInAppReview } from "./useInAppReview";

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

const network = fakeNetwork();
const time = driveClock();

/** Collects what is sent to the server. `status` is its answer to whether somebody may be asked. */
const answerOnline = (status: object | null) => {
  // Queries add their module and mutations their status to the same list, so comparing it also
  // checks the order: ["SCHEDULING", "LIKE_APP"] is one query followed by one outcome.
  const told: unknown[] = [];
  const server = graphQLServer({
    reviewPromptStatus({ module }: Fields) {
      told.push(module);
      return status;
    },
    createReviewHistory({ input }: { readonly input: Fields }) {
      told.push(input.status);
      return { reviewHistory: { id: "1" } };
    },
  });
  network.answer = (request) => (request.path === graphQLApiPath ? server(request) : Response.json({}));
  return told;
};

const Screen = () => {
  const { requestReview } = useInAppReview({ module: "SCHEDULING", ModalComponent: SchedulingReviewModal });
  return <Button onPress={() => void requestReview()}>Approve</Button>;
};
/**
 * The store is returned so that a test can change the device mode after the first press.
 */
const approve = async (deviceMode: DeviceMode = DeviceMode.Personal) => {
  const { signIn, store } = drawScreen(<Screen />);
  signIn();
  store.dispatch(deviceAuthResponse({ deviceMode }));
  await press("Approve");
  return store;
};

const ask = { canShowReview: false, canShowModal: true };

test.each([
  ["likes it", ["Yes", "Done"], "LIKE_APP"],
  ["does not", ["Not really", "Close"], "DISLIKE_APP"],
])("the server learns that somebody %s", async (_name, answers, status) => {
  const told = answerOnline(ask);
  await approve();
  for (const answer of answers) await press(answer);
  // Polled, because the outcome is sent without anything on the screen waiting for it.
  await expect.poll(() => told).toEqual(["SCHEDULING", status]);
});

test("what somebody misses goes to the maker, and stays when no answer comes", async () => {
  const told = answerOnline(ask);
  await approve();
  await press("Not really");
  const field = page.getByRole("textbox");
  await expect.element(field).toHaveAttribute("aria-invalid", "false");
  await field.fill("Swap two shifts at once");
  const { answer } = network;
  // This network never answers: its promise settles only by rejecting once the request is aborted.
  // The working answer is kept above for the second attempt.
  network.answer = ({ signal }) =>
    new Promise((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason as Error)));
  await press("Send feedback");
  await expect.element(field).toHaveAttribute("readonly");
  // Moves the driven clock, so the test needn't really wait 30 seconds for the message.
  await time.advance(30_000);
  await expect.element(page.getByText(/^No answer has come\./)).toBeVisible();
  network.answer = answer;
  await press("Send feedback");
  // The feedback is sent twice, but the outcome is recorded once.
  await expect.poll(() => told).toEqual(["SCHEDULING", "DISLIKE_APP"]);
  // The text travels percent-encoded in the address. Two matches are the attempt that got no
  // answer and the repeated one.
  const forms = network.requests.filter(({ url }) => url.includes("Swap%20two%20shifts%20at%20once"));
  expect(forms).toHaveLength(2);
});

test("the store's own question comes first, and is recorded only where there is one", async () => {
  const told = answerOnline({ canShowReview: true, canShowModal: true });
  // A spy without a replacement still calls the real method, which shows how a platform without a
  // store question behaves.
  const isAvailable = vi.spyOn(storeReview, "isAvailable");
  await approve();
  // Without this wait, the next check could pass before the hook had got as far as the store.
  await expect.poll(() => isAvailable.mock.calls).toHaveLength(1);
  expect(told).toEqual(["SCHEDULING"]);
  isAvailable.mockResolvedValue(true);
  vi.spyOn(storeReview, "request").mockResolvedValue(true);
  await press("Approve");
  // The first press adds only its query, the second its query and the outcome.
  await expect.poll(() => told).toEqual(["SCHEDULING", "SCHEDULING", "REVIEW_SUCCESS"]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a question that could not be asked is a failure", async () => {
  const told = answerOnline(ask);
  const { answer } = network;
  network.answer = (request) => {
    // Puts the working answer back first, so that only one request fails and the mutation that
    // reports the failure gets through.
    network.answer = answer;
    return request.path === graphQLApiPath ? Response.error() : answer(request);
  };
  await approve();
  // No "SCHEDULING" here: the failed query never reached the function that notes the module.
  await expect.poll(() => told).toEqual(["REVIEW_FAIL"]);
});

test("nobody is asked on a shared device", async () => {
  const told = answerOnline(ask);
  const store = await approve(DeviceMode.Shared);
  // Only the second press leads to a question, since the first was on a shared device.
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  await press("Approve");
  await expect.element(page.getByRole("dialog")).toBeVisible();
  // Two presses but one query: the first press ended before the server was asked.
  expect(told).toEqual(["SCHEDULING"]);
});
