import { useAuth } from "../../auth/components/AuthProvider";
import { Text } from "../../components";
import { t } from "../../core/translator";
import { type ScoredList, shouldDisplayScore } from "../engine/counts/visibility";

interface Props {
  readonly listInstance: ScoredList & {
    readonly score?: number | null;
    readonly maxPossibleScore?: number | null;
  };
}

/** What a list has earned, for those who may see it. */
export const Score = ({ listInstance }: Props) => {
  const { authedPersonId, authedPersonRoles } = useAuth();
  const { score, maxPossibleScore } = listInstance;
  if (score == null || !shouldDisplayScore(listInstance, authedPersonId, authedPersonRoles)) return null;
  const total = maxPossibleScore ?? 0;
  const percent = (total === 0 ? 0 : (score / total) * 100).toFixed(2);
  return (
    <Text variant="subtitle1">{t("Score: %{score}/%{total} (%{percent}%)", { score, total, percent })}</Text>
  );
};
