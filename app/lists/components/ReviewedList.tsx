import { lazyScreen } from "../../router";

/** A past list, which can only be read. */
export const ReviewedList = lazyScreen(async () => {
  const { ReviewModeListDisplayQueryWrapper } = await import("../screens/checklist/ListDisplayQueryWrapper");
  return { default: ReviewModeListDisplayQueryWrapper };
});
