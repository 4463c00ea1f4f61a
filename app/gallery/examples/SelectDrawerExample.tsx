/*
 * Opens the drawers for single, sectional and multiple selection and shows what each one answers.
 * A press calls showPortalAsync, which gives back a promise, and `show` waits for that promise and
 * writes its result as JSON into the one `answer` state. The text at the bottom draws that state,
 * so a new result replaces the one before it. The drawers share a made-up list of people, long
 * enough to make scrolling and searching worthwhile.
 */
import { useState } from "react";
import { Button, type PortalResult, Text, useAppTheme, usePromisePortal } from "../../components";
import { MultiSelectDrawer, SectionalSelectDrawer, SingleSelectDrawer } from "../../components/SelectDrawer";
import { Section } from "../Section";

/**
 * Four names times 50 numbers give 200 people, from "Ana Ruiz 1" to "Tom Berg 50". The id equals
 * the name, and the number keeps it unique.
 */
const PEOPLE = ["Ana Ruiz", "Daniel Okafor", "Mei Tan", "Tom Berg"].flatMap((name) =>
  Array.from({ length: 50 }, (_, index) => ({ id: `${name} ${index + 1}`, name: `${name} ${index + 1}` })),
);
/**
 * The value is the person's id, which is why `selected: "Ana Ruiz 2"` below matches the second
 * option. The drawer with titles cuts this list at 5: "Ana Ruiz 1" to "Ana Ruiz 5" are managers,
 * the other 195 are cooks.
 */
const options = PEOPLE.map(({ id, name }) => ({ value: id, label: name, details: "Kitchen" }));

export const SelectDrawerExample = () => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  const [answer, setAnswer] = useState("");
  // The drawers answer with different types, so the result is taken as unknown and only turned
  // into text.
  const show = async (result: Promise<PortalResult<unknown>>) => setAnswer(JSON.stringify(await result));
  const multiple = {
    title: "Choose people",
    items: PEOPLE,
    idExtractor: ({ id }: { readonly id: string }) => id,
    labelExtractor: ({ name }: { readonly name: string }) => name,
  };
  return (
    <>
      <Section row title="One">
        <Button
          onPress={() =>
            show(
              showPortalAsync(SingleSelectDrawer<string>, {
                title: "Choose a person",
                options,
                selected: "Ana Ruiz 2",
                searchable: true,
              }),
            )
          }
        >
          Single
        </Button>
        <Button
          onPress={() =>
            show(
              showPortalAsync(SingleSelectDrawer<string>, {
                title: "Choose and go on",
                options,
                headerColor: colors.blue500,
                // Writes the bare value while the promise is still pending. Once it settles,
                // `show` replaces that text with the JSON of the whole result.
                onChange: ({ value }) => setAnswer(value),
                remainOpenOnChange: true,
              }),
            )
          }
        >
          Single that stays
        </Button>
        <Button
          onPress={() =>
            show(
              showPortalAsync(SectionalSelectDrawer<string>, {
                title: "Choose a person",
                sections: [
                  { title: "Managers", data: options.slice(0, 5) },
                  { title: "Cooks", data: options.slice(5) },
                ],
                searchable: true,
              }),
            )
          }
        >
          Under titles
        </Button>
      </Section>
      <Section row title="Many">
        <Button
          onPress={() =>
            show(
              showPortalAsync(MultiSelectDrawer<(typeof PEOPLE)[number]>, {
                ...multiple,
                enableClearSelection: true,
              }),
            )
          }
        >
          Answers on closing
        </Button>
        <Button
          onPress={() =>
            show(
              showPortalAsync(MultiSelectDrawer<(typeof PEOPLE)[number]>, {
                ...multiple,
                buttonText: "Save",
                requireSelection: true,
                iconExtractor: () => ({ name: "account" }),
              }),
            )
          }
        >
          With a button
        </Button>
      </Section>
      <Text aria-live="polite">{answer}</Text>
    </>
  );
};
