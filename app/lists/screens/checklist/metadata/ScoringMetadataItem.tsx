import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../../../auth/components/AuthProvider";
import { MetadataItem } from "../../../../components/MetadataItem";
import { useMetadataToast } from "../../../../components/useMetadataToast";
import { t } from "../../../../core/translator";
import type { ItemResultRecord } from "../../../../items/components/records/itemResultRecord";
import { toScorePercent } from "../../../../items/components/Score";
import { getCounts } from "../../../../listEngine/counts/getCounts";
import { calcCurrentScore, calcMaxPossibleScore } from "../../../../listEngine/counts/scores";
import { shouldDisplayScore } from "../../../../listEngine/counts/visibility";
import type { ScoringMetadataItem_listInstance$key } from "./__generated__/ScoringMetadataItem_listInstance.graphql";

const fragment = graphql`
  fragment ScoringMetadataItem_listInstance on ListInstance {
    score
    maxPossibleScore
    ...ItemResult_listInstance @relay(mask: false)
  }
`;

interface Props {
  readonly listInstance: ScoringMetadataItem_listInstance$key;
  readonly getItemResults: () => readonly ItemResultRecord[];
}

/** Shown only to those who may see scores. The score is stored with the first answer, and computed here until then. */
export const ScoringMetadataItem = ({ listInstance, getItemResults }: Props) => {
  const list = useFragment(fragment, listInstance);
  const { authedPersonId, authedPersonRoles } = useAuth();
  const showToast = useMetadataToast();
  if (!shouldDisplayScore(list, authedPersonId, authedPersonRoles)) return null;
  const calculate = (calcScore: typeof calcCurrentScore): number => {
    const items = { itemResults: getItemResults() };
    return calcScore(items, getCounts(items).ignored.ids);
  };
  const score = list.score ?? calculate(calcCurrentScore);
  const max = list.maxPossibleScore ?? calculate(calcMaxPossibleScore);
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
