import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { Button } from "../components";
import { storeReview } from "../platform/storeReview";
import { DeviceMode, deviceAuthResponse } from "../state/auth/deviceAuth";
import { drawScreen } from "../testing/screen";
import { SchedulingReviewModal } from "./components/SchedulingReviewModal";
import { useInAppReview } from "./useInAppReview";

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

/** What the server is told, in order. `status` is its answer to whether somebody may be asked. */
const answerOnline = (status: object | null | Error) => {
  const told: unknown[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (_url, init) => {
    const { operationName, variables } = JSON.parse(typeof init?.body === "string" ? init.body : "{}");
    if (operationName === "useInAppReview_createReviewHistory_Mutation") {
      told.push(variables.input.status);
      return Response.json({ data: { createReviewHistory: { reviewHistory: { id: "1" } } } });
    }
    if (operationName !== "useInAppReview_reviewPromptStatus_Query")
      return Response.json({ data: { person: null } });
    told.push(variables.module);
    if (status instanceof Error) throw status;
    return Response.json({ data: { reviewPromptStatus: status } });
  });
  return told;
};

const Screen = () => {
  const { requestReview } = useInAppReview({ module: "SCHEDULING", ModalComponent: SchedulingReviewModal });
  return <Button onPress={() => void requestReview()}>Approve</Button>;
};
const approve = async (deviceMode: DeviceMode = DeviceMode.Personal) => {
  const { signIn, store } = drawScreen(<Screen />);
  signIn();
  store.dispatch(deviceAuthResponse({ deviceMode }));
  await press("Approve");
};

const ask = { canShowReview: false, canShowModal: true };

test.each([
  ["likes it", ["Yes", "Done"], "LIKE_APP"],
  ["does not", ["Not really", "Close"], "DISLIKE_APP"],
])("the server learns that somebody %s", async (_name, answers, status) => {
  const told = answerOnline(ask);
  await approve();
  for (const answer of answers) await press(answer);
  await expect.poll(() => told).toEqual(["SCHEDULING", status]);
});

test("what somebody misses goes to the maker, and stays when it could not be sent", async () => {
  const told = answerOnline(ask);
  await approve();
  await press("Not really");
  await page.getByRole("textbox").fill("Swap two shifts at once");
  vi.mocked(fetch).mockRejectedValueOnce(new TypeError("Failed to fetch"));
  await press("Send feedback");
  await expect.element(page.getByText("Your feedback could not be sent.")).toBeVisible();
  await press("Send feedback");
  await expect.poll(() => told).toEqual(["SCHEDULING", "DISLIKE_APP"]);
  const sent = vi
    .mocked(fetch)
    .mock.calls.filter(([url]) => typeof url === "string" && url.includes("Swap%20two%20shifts%20at%20once"));
  expect(sent).toHaveLength(2);
});

test("the store's own question comes first, and is recorded only where there is one", async () => {
  const told = answerOnline({ canShowReview: true, canShowModal: true });
  await approve();
  await expect.poll(() => told).toEqual(["SCHEDULING"]);
  vi.spyOn(storeReview, "isAvailable").mockResolvedValue(true);
  vi.spyOn(storeReview, "request").mockResolvedValue(true);
  await press("Approve");
  await expect.poll(() => told).toEqual(["SCHEDULING", "SCHEDULING", "REVIEW_SUCCESS"]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a question that could not be asked is a failure, and none that is not due", async () => {
  const told = answerOnline(new TypeError("Failed to fetch"));
  await approve();
  await expect.poll(() => told).toEqual(["SCHEDULING", "REVIEW_FAIL"]);
});

test("nobody is asked on a shared device", async () => {
  const told = answerOnline(ask);
  await approve(DeviceMode.Shared);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(told).toEqual([]);
});
