/*
 * Runs `cloudPrintLabels` against a mocked mutation and a small store, and compares the returned
 * `success` with the message in the snackbar. The outcomes are success, failure and a third one,
 * where nobody can tell whether the labels were printed. That last one also returns `success:
 * false`, so only the message sets it apart from a failure.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { shownSnackbar } from "../../components/snackbar/SnackbarManager";
import { NETWORK_STATUS, type NetworkStatus } from "../../core/constants";
import { connectStore } from "../../core/store/bridge";
import { commitInBackground } from "../../graphql/client/mutations";
import { HttpError } from "../../http/httpClient";
import { cloudPrintLabels } from "./cloudPrint";

// Vitest moves this call above the imports, so `cloudPrintLabels` gets the mocked mutation as
// well.
vi.mock("../../graphql/client/mutations", () => ({ commitInBackground: vi.fn() }));
const commit = vi.mocked(commitInBackground);
/**
 * `getState` reads this variable at each call, so a test can change the network after the store is
 * connected.
 */
let connectivityStatus: NetworkStatus;
beforeEach(() => void (connectivityStatus = NETWORK_STATUS.WIFI));
// Also forgets the recorded calls, on which `mock.calls[0]` and the checks that nothing was sent
// rely.
afterEach(() => commit.mockReset());
connectStore({
  getState: () => ({ syncInfo: { connectivityStatus } }),
  dispatch: () => {},
  onAction: () => () => {},
});

const printed = { succeeded: true };
/**
 * Has no `succeeded`, so the completion time alone has to count as success.
 */
const later = { mobileAppCommand: { completionTimestamp: 5 } };
const open = { succeeded: null, mobileAppCommand: { errorCode: null } };
const OPEN = "Cloud print request timed out. Status cannot be determined.";

// A single open entry leaves the whole print open, and so does an empty answer. A failure
// outweighs both, and an error code counts even beside `succeeded: true`.
test.each([
  [[printed], true, "Cloud print success"],
  [[printed, later], true, "Cloud print success"],
  [[printed, open], false, OPEN],
  [[], false, OPEN],
  [[{ mobileAppCommand: { errorCode: "CLOUD_PRINTING_NOT_CONFIRMED" } }], false, OPEN],
  // One failure counts, wherever it is in the list.
  [[printed, { errorMessage: "No paper" }], false, "Cloud print failed: No paper"],
  [
    [open, { succeeded: true, mobileAppCommand: { errorCode: "CLOUD_PRINTING_ERROR" } }],
    false,
    "Cloud print failed: CLOUD_PRINTING_ERROR",
  ],
])("the answer %j is told as it is", async (payload, success, text) => {
  commit.mockResolvedValue({ payload, errors: [] });
  // The count applies to each label, so both are sent with a quantity of 3.
  expect(await cloudPrintLabels([{ id: "L1" }, { id: "L2" }], 3)).toEqual({ success });
  expect(shownSnackbar.get()?.message).toBe(text);
  expect(commit.mock.calls[0]?.[0]).toMatchObject({
    online: true,
    variables: {
      printLabels: [
        { labelId: "L1", quantity: 3 },
        { labelId: "L2", quantity: 3 },
      ],
    },
  });
});

const request = { method: "post", url: "" } as const;
const withStatus = (status: number) =>
  new HttpError("", request, { status, statusText: "", headers: {}, data: "" });
// The cause decides what is told. With a 403 or no cause at all the refusal is known and its
// message is shown. Without a response, or with a 504, the request may still have been carried
// out, so the status stays open.
test.each([
  ["a refusal", "Cloud print failed: No", undefined],
  ["a refused request", "Cloud print failed: No", withStatus(403)],
  ["an answer that was lost", OPEN, new HttpError("Network Error", request)],
  ["a gateway that has waited for too long", OPEN, withStatus(504)],
])("people hear what is known after %s", async (_what, text, cause) => {
  commit.mockRejectedValue(new Error("No", { cause }));
  expect(await cloudPrintLabels([{ id: "L1" }])).toEqual({ success: false });
  expect(shownSnackbar.get()?.message).toBe(text);
});

test("without a network nothing is sent, and people hear that", async () => {
  connectivityStatus = NETWORK_STATUS.NONE;
  expect(await cloudPrintLabels([{ id: "L1" }])).toEqual({ success: false });
  expect(shownSnackbar.get()?.message).toBe("Cloud print failed: Check your connection.");
  expect(commit).not.toHaveBeenCalled();
});

test("nothing is sent for no labels", async () => {
  // Having nothing to print counts as success, and no request is made for it.
  expect(await cloudPrintLabels([])).toEqual({ success: true });
  expect(commit).not.toHaveBeenCalled();
});
