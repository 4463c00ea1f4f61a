import { lazyScreen } from "../../router";

/** A list as it was, for areas that look back on it. */
export const ReviewedList = lazyScreen(async () => {
  const { ReviewModeListDisplayQueryWrapper } = await import("../screens/checklist/ListDisplayQueryWrapper");
  return { default: ReviewModeListDisplayQueryWrapper };
});
