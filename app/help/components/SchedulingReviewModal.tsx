import type { PopupProps } from "../../components";
import { t } from "../../core/translator";
import type { ReviewOutcome } from "../inAppReview";
import { ReviewModal } from "./ReviewModal";

/** Asks people how they like the schedule. */
export const SchedulingReviewModal = ({ open, complete }: PopupProps<ReviewOutcome>) => (
  <ReviewModal
    isOpen={open}
    onDone={complete}
    title={t("Are you enjoying the new Kevra scheduling app experience?")}
    positiveAnswer={t("Your Reviews keep us motivated to continue making your experience even better.")}
    negativeAnswer={t(
      "We would love to hear from you! Please let us know how we can improve your experience.",
    )}
  />
);
