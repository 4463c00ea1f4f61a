import { useAuth } from "../../auth/components/AuthProvider";
import { Text } from "../../components";
import { t } from "../../core/translator";
import { type ScoredList, shouldDisplayScore } from "../../listEngine/counts/visibility";

interface Props {
  readonly listInstance: ScoredList & {
    readonly score?: number | null;
    readonly maxPossibleScore?: number | null;
  };
}

/** Percent with two decimals. 0 when nothing could be scored. */
export const toScorePercent = (score: number, max: number): string =>
  (max === 0 ? 0 : Math.round((score / max) * 10_000) / 100).toFixed(2);

/** The score of a list, for those who may see it. */
export const Score = ({ listInstance }: Props) => {
  const { authedPersonId, authedPersonRoles } = useAuth();
  const { score, maxPossibleScore } = listInstance;
  if (score == null || !shouldDisplayScore(listInstance, authedPersonId, authedPersonRoles)) return null;
  const total = maxPossibleScore ?? 0;
  return (
    <Text variant="subtitle1">
      {t("Score: %{score}/%{total} (%{percent}%)", { score, total, percent: toScorePercent(score, total) })}
    </Text>
  );
};
