import { usePromisePortal } from "../../components";
import { getLanguageText } from "../../core/languages";
import { t } from "../../core/translator";
import { Item } from "./Item";
import { PersonalLanguageModal } from "./PersonalLanguageModal";

interface Props {
  readonly value?: string | null;
  readonly onChange: (language: string) => void;
  readonly disabled?: boolean;
  readonly error?: string | null;
}

export const PreferredLanguageOption = ({ value, onChange, ...rest }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const choose = async () => {
    const { data } = await showPortalAsync(PersonalLanguageModal, { language: value });
    if (data) onChange(data.selectedLanguage);
  };
  return (
    <Item
      {...rest}
      title={t("Preferred Language")}
      description={getLanguageText(value)}
      onPress={() => void choose()}
    />
  );
};
