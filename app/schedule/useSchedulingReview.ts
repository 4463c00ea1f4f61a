import { SchedulingReviewModal } from "../help/components/SchedulingReviewModal";
import { IN_APP_REVIEW_MODULE } from "../help/inAppReview";
import { useInAppReview } from "../help/useInAppReview";

/** Asks people now and then what they think of the application. Call it after something went well. */
export const useSchedulingReview = (): (() => Promise<void>) =>
  useInAppReview({ module: IN_APP_REVIEW_MODULE.SCHEDULING, ModalComponent: SchedulingReviewModal })
    .requestReview;
