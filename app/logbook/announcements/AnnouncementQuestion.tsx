import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type AppTheme, Heading, Icon, layoutMetrics, ROWS_COLUMN, Text, Touchable } from "../../components";
import { moveAmongRadios } from "../../components/focus";
import { useDynamicStyleSheet } from "../../components/theme";
import { optionSelected, selectOptionsSelected } from "../state/announcements";
import type { Question } from "./walk";

interface Props {
  readonly question: Question;
  readonly announcementId: string;
}

export const AnnouncementQuestion = ({ question, announcementId }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const dispatch = useDispatch();
  const answer = useSelector(selectOptionsSelected).find(({ questionId }) => questionId === question.id);
  const choose = (id: string) =>
    dispatch(
      optionSelected({
        id,
        questionId: question.id,
        correctOptionId: question.correctOption.id,
        announcementId,
      }),
    );
  const prompt = question.prompt ?? "";
  return (
    <ScrollView contentContainerStyle={styles.column}>
      <Heading level={2} variant="h6" takesFocus>
        {prompt}
      </Heading>
      <View role="radiogroup" aria-label={prompt} onKeyDown={moveAmongRadios} style={styles.options}>
        {question.options.map(({ id, labelText }) => {
          const isChosen = id === answer?.id;
          return (
            <Touchable
              key={id}
              role="radio"
              aria-checked={isChosen}
              onPress={() => choose(id)}
              style={[styles.option, isChosen && styles.chosen]}
            >
              <Icon
                name={isChosen ? "radiobox-marked" : "radiobox-blank"}
                color={isChosen ? styles.chosenText.color : undefined}
              />
              <Text style={[styles.text, isChosen && styles.chosenText]}>{labelText}</Text>
            </Touchable>
          );
        })}
      </View>
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    column: { ...ROWS_COLUMN, gap: 24, padding: 24 },
    options: { gap: 12 },
    option: {
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 16,
      borderWidth: 2,
      borderRadius: layoutMetrics.borderRadius.med,
      borderColor: colors.divider,
    },
    chosen: { borderColor: colors.primary },
    text: { flex: 1 },
    chosenText: { color: colors.primary },
  });
