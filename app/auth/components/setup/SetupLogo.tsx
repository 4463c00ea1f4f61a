import { View } from "react-native";
import { useDimensions } from "../../../components";
import { Logo } from "../../../components/Logo";
import { t } from "../../../core/translator";

const SHORT_SCREEN = 600;

interface Props {
  /** Leaves more room for fields and the keyboard. */
  readonly isSmall?: boolean;
}

/** The logo at the top of set-up screens. */
export const SetupLogo = ({ isSmall = false }: Props) => {
  const { height } = useDimensions();
  const size = height > SHORT_SCREEN ? 160 : 100;
  return (
    <View role="group" aria-label={t("Kevra Logo container")}>
      <Logo size={isSmall ? 64 : size} />
    </View>
  );
};
