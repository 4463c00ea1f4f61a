import type { PopupProps } from "../../components";
import { SingleSelectDrawer } from "../../components/SelectDrawer";
import { getLanguageOptions } from "../../core/languages";
import { t } from "../../core/translator";

interface Props extends PopupProps<{ readonly selectedLanguage: string }> {
  readonly language?: string | null;
}

export const PersonalLanguageModal = ({ language, complete, ...popup }: Props) => (
  <SingleSelectDrawer<string>
    {...popup}
    title={t("Preferred Language")}
    selected={language}
    options={getLanguageOptions()}
    complete={({ value }) => complete({ selectedLanguage: value })}
  />
);
