import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../../../auth/components/AuthProvider";
import { t } from "../../../../core/translator";
import { toScorePercent } from "../../../components/Score";
import { shouldDisplayScore } from "../../../engine/counts/visibility";
import type { ScoringMetadataItem_listInstance$key } from "./__generated__/ScoringMetadataItem_listInstance.graphql";
import { MetadataItem } from "./MetadataItem";
import { useMetadataToast } from "./useMetadataToast";

const fragment = graphql`
  fragment ScoringMetadataItem_listInstance on ListInstance {
    score
    maxPossibleScore
    ...ItemResult_listInstance @relay(mask: false)
  }
`;

/** Only for those who may see it. Every answer is followed by a count, which stores the score with the list. */
export const ScoringMetadataItem = ({
  listInstance,
}: {
  readonly listInstance: ScoringMetadataItem_listInstance$key;
}) => {
  const list = useFragment(fragment, listInstance);
  const { authedPersonId, authedPersonRoles } = useAuth();
  const showToast = useMetadataToast();
  if (!shouldDisplayScore(list, authedPersonId, authedPersonRoles)) return null;
  const score = list.score ?? 0;
  const max = list.maxPossibleScore ?? 0;
  const percent = toScorePercent(score, max);
  const texts = { score: score.toFixed(2), max: max.toFixed(2), percent };
  return (
    <MetadataItem
      icon="trophy-outline"
      headline={t("Score")}
      value={`${percent}%`}
      onPress={showToast("SCORING_TOAST", t("Score: %{score}/%{max} (%{percent}%)", texts))}
    />
  );
};
