import { SchedulingReviewModal } from "../help/components/SchedulingReviewModal";
import { IN_APP_REVIEW_MODULE } from "../help/inAppReview";
import { useInAppReview } from "../help/useInAppReview";

/** For the end of what went well in the schedule: may ask people what they think of the application. */
export const useSchedulingReview = (): (() => Promise<void>) =>
  useInAppReview({ module: IN_APP_REVIEW_MODULE.SCHEDULING, ModalComponent: SchedulingReviewModal })
    .requestReview;
