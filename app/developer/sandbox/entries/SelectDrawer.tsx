/*
 * Opens the select drawers for one or many choices and prints what they answer. A button calls a
 * function that opens its drawer through the promise portal, and show waits for the promise and
 * writes the result below the buttons. The drawers share one long list of people, in the shape
 * that each kind of drawer expects.
 */
import { useState } from "react";
import { Button, type PortalResult, Text, useAppTheme, usePromisePortal } from "../../../components";
import {
  MultiSelectDrawer,
  SectionalSelectDrawer,
  SingleSelectDrawer,
} from "../../../components/SelectDrawer";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

interface Person {
  readonly id: string;
  readonly name: string;
}

/**
 * Four names times 50 numbers give 200 people, numbered from 1. The number is part of the id,
 * which keeps the ids distinct.
 */
const PEOPLE: readonly Person[] = ["Ana Ruiz", "Daniel Okafor", "Mei Tan", "Tom Berg"].flatMap((name) =>
  Array.from({ length: 50 }, (_, index) => ({ id: `${name} ${index + 1}`, name: `${name} ${index + 1}` })),
);
/**
 * The drawers for one choice take options with a value and a label, while the ones for many take
 * the people themselves and the extractors in ALL.
 */
const OPTIONS = PEOPLE.map(({ id, name }) => ({ value: id, label: name, details: "Kitchen" }));
const ALL = {
  title: "Choose people",
  items: PEOPLE,
  idExtractor: ({ id }: Person) => id,
  labelExtractor: ({ name }: Person) => name,
};

const States = () => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  const [answer, setAnswer] = useState("");
  // The answer is written only once the promise has settled, and it is turned into JSON because
  // the drawers give results of different types.
  const show = async (result: Promise<PortalResult<unknown>>) => setAnswer(JSON.stringify(await result));
  const chooseOne = () =>
    showPortalAsync(SingleSelectDrawer<string>, {
      title: "Choose a person",
      options: OPTIONS,
      selected: "Ana Ruiz 2",
      searchable: true,
    });
  // This drawer stays open, so onChange writes each choice as it is made. When the promise
  // settles, show replaces that text with the final result.
  const chooseAndStay = () =>
    showPortalAsync(SingleSelectDrawer<string>, {
      title: "Choose and go on",
      options: OPTIONS,
      headerColor: colors.blue500,
      onChange: ({ value }) => setAnswer(value),
      remainOpenOnChange: true,
    });
  // Both slices cut at 5: the first five people are managers and the other 195 cooks, with nobody
  // lost or listed twice.
  const chooseUnderTitles = () =>
    showPortalAsync(SectionalSelectDrawer<string>, {
      title: "Choose a person",
      sections: [
        { title: "Managers", data: OPTIONS.slice(0, 5) },
        { title: "Cooks", data: OPTIONS.slice(5) },
      ],
      searchable: true,
    });
  const chooseMany = () => showPortalAsync(MultiSelectDrawer<Person>, { ...ALL, enableClearSelection: true });
  // Unlike the drawer above, this one has a button to save and requires a selection, and it gives
  // each person the same icon.
  const chooseAndSave = () =>
    showPortalAsync(MultiSelectDrawer<Person>, {
      ...ALL,
      buttonText: "Save",
      requireSelection: true,
      iconExtractor: () => ({ name: "account" }),
    });
  return (
    <SamplePage>
      <Section row title="One">
        <Button onPress={() => show(chooseOne())}>Single</Button>
        <Button onPress={() => show(chooseAndStay())}>Single that stays</Button>
        <Button onPress={() => show(chooseUnderTitles())}>Under titles</Button>
      </Section>
      <Section row title="Many">
        <Button onPress={() => show(chooseMany())}>Answers on closing</Button>
        <Button onPress={() => show(chooseAndSave())}>With a button</Button>
      </Section>
      <Text aria-live="polite">{answer}</Text>
    </SamplePage>
  );
};

const selectDrawer: SandboxEntry = { name: "Select Drawer", components: { States } };

export default selectDrawer;
