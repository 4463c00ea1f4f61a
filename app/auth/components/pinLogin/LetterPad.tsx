import { useAppTheme } from "../../../components";
import { KeyPad, KeyRow } from "../../../components/KeyPad";
import { t } from "../../../core/translator";
import { OTHER_LETTERS, SHOW_ALL } from "../../login/people";
import { Key } from "./Key";
import { LoginModal } from "./LoginModal";

const ROWS = ["ABCDE", "FGHIJ", "KLMNO", "PQRST", "UVWXY"];

interface Props {
  /** The letter that was pressed last, when no name begins with it. */
  readonly filterBy: string | null;
  readonly hasNames: (key: string) => boolean;
  readonly onPress: (key: string) => void;
  readonly cancel: () => void;
}

/** First step of the login: the first letter of one's name. */
export const LetterPad = ({ filterBy, hasNames, onPress, cancel }: Props) => {
  const { colors } = useAppTheme();
  const letter = (key: string) => (
    <Key key={key} label={key} faint={!hasNames(key)} onPress={() => onPress(key)} />
  );
  return (
    <LoginModal
      title={filterBy === null ? t("Tap to Login") : t("No names start with %{letter}", { letter: filterBy })}
      titleColor={filterBy === null ? undefined : colors.primary}
      cancel={cancel}
      onKey={(key) => {
        if (/^[a-z#]$/i.test(key)) onPress(key.toUpperCase());
      }}
    >
      <KeyPad>
        {ROWS.map((row) => (
          <KeyRow key={row}>{Array.from(row, letter)}</KeyRow>
        ))}
        <KeyRow>
          {["Z", OTHER_LETTERS].map(letter)}
          <Key secondary span={3} label={t("Show All")} onPress={() => onPress(SHOW_ALL)} />
        </KeyRow>
      </KeyPad>
    </LoginModal>
  );
};
