/** How the question about the application has ended. */
export const IN_APP_REVIEW_STATUS = {
  APP_STORE: "APP_STORE",
  /** The system asked for a review. */
  REVIEW_SUCCESS: "REVIEW_SUCCESS",
  REVIEW_FAIL: "REVIEW_FAIL",
  LIKE_APP: "LIKE_APP",
  DISLIKE_APP: "DISLIKE_APP",
  IGNORED: "IGNORED",
} as const;
export type InAppReviewStatus = keyof typeof IN_APP_REVIEW_STATUS;
/** The outcomes that people choose. */
export type ReviewOutcome = "LIKE_APP" | "DISLIKE_APP" | "IGNORED";

/** The areas about which people are asked. */
export const IN_APP_REVIEW_MODULE = { SCHEDULING: "SCHEDULING", SENSORS: "SENSORS" } as const;
export type InAppReviewModule = keyof typeof IN_APP_REVIEW_MODULE;

interface Ending {
  readonly modalWasCancelled?: boolean;
  readonly modalResponse?: unknown;
  readonly wasInAppReviewLaunched?: boolean;
}

const { IGNORED, LIKE_APP, DISLIKE_APP, REVIEW_SUCCESS, REVIEW_FAIL } = IN_APP_REVIEW_STATUS;

export const getCorrectStatus = ({
  modalWasCancelled,
  modalResponse,
  wasInAppReviewLaunched,
}: Ending): InAppReviewStatus => {
  if (modalWasCancelled || modalResponse === IGNORED) return IGNORED;
  if (modalResponse === LIKE_APP || modalResponse === DISLIKE_APP) return modalResponse;
  return wasInAppReviewLaunched ? REVIEW_SUCCESS : REVIEW_FAIL;
};
