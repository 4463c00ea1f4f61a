/*
 * Turns a fixed table of sample announcements into rows for one location: the announcement, its
 * file, its questions with their options, and a confirmation for each person who has read it. The
 * table speaks in titles, names and labels, and one loop derives every id from these words with
 * idOf. Rows can so point to each other before the other one is written, and nothing is read back.
 * This holds as long as the same words give the same id and no two announcements share a title.
 */
import { FILE_TYPES } from "../../app/core/constants";
import { idOf } from "../../app/core/uuid";
import {
  Announcement,
  AnnouncementConfirmation,
  AnnouncementHasGroup,
  AnnouncementOption,
  AnnouncementQuestion,
  File,
} from "../../app/database/entities";
import type { DemoFile } from "./content/library";
import { people, type RoleName } from "./content/people";
import { films, filmSize } from "./documents/film";
import { writePdf } from "./documents/pdf";
import { readStripChart, stripChartSize } from "./documents/stripChart";
import { companyId, personIdOf, roleIdOf, type Times } from "./location";
import type { Writer } from "./rows";
import type { Upload } from "./uploads";

interface DemoQuestion {
  readonly prompt: string;
  readonly options: readonly string[];
  /**
   * Must equal one of the options to the letter. The id of the correct option is derived from this
   * text, so with another spelling correctOptionId would name an option that is never written.
   */
  readonly answer: string;
}

interface DemoAnnouncement {
  /**
   * Also the key of the announcement: its own id and those of its file, questions and
   * confirmations are derived from it.
   */
  readonly title: string;
  /** A page, or a file that somebody has uploaded. */
  readonly content: string | Omit<DemoFile, "name">;
  /** Without a role it is for everybody. */
  readonly role?: RoleName;
  /**
   * Left out, it counts as an empty list: no question is written, and no confirmation gets a
   * failed attempt.
   */
  readonly questions?: readonly DemoQuestion[];
  /** People who have not read it yet. */
  readonly unreadBy: readonly string[];
}

const announcements: readonly DemoAnnouncement[] = [
  {
    title: "Sesame is in three more dishes",
    content: `<h1>Sesame is in three more dishes</h1>
      <p>The new house dressing holds sesame oil. It is on:</p>
      <ul><li>Little gem salad</li><li>Roasted carrots</li><li>Tuna crudo</li></ul>
      <p>When a guest names a sesame allergy, tell the chef and write it on the ticket. Never guess.</p>`,
    questions: [
      {
        prompt: "Which dish has sesame now?",
        options: ["Clam chowder", "Roasted carrots", "Lemon tart"],
        answer: "Roasted carrots",
      },
      {
        prompt: "A guest names a sesame allergy. What do you do?",
        options: [
          "Leave out the seeds on top",
          "Suggest another dish",
          "Tell the chef and write it on the ticket",
        ],
        answer: "Tell the chef and write it on the ticket",
      },
    ],
    unreadBy: ["Aiko Tanaka", "Marcus Bell", "Hannah Lindqvist"],
  },
  {
    title: "Cooling log: two steps, not one",
    role: "Kitchen",
    content: `<h1>Cooling log: two steps, not one</h1>
      <p>Hot food goes from 135 °F to 70 °F within two hours, then to 41 °F within four more.</p>
      <p>Above 70 °F after two hours it is heated again to 165 °F, or thrown away.</p>`,
    questions: [
      {
        prompt: "After two hours the stock has 82 °F. What now?",
        options: ["Heat it to 165 °F or throw it away", "Wait another hour", "Put it into the freezer"],
        answer: "Heat it to 165 °F or throw it away",
      },
    ],
    unreadBy: ["Marcus Bell"],
  },
  {
    title: "Summer party on the 14th",
    content: `<h1>Summer party on the 14th</h1>
      <p>We close at 15:00 and meet on the pier at 17:00. Bring somebody along.</p>`,
    unreadBy: ["Aiko Tanaka"],
  },
  {
    title: "Twenty seconds for your hands",
    content: { fileExtension: "mp4", size: filmSize, write: films.mp4 },
    questions: [
      {
        prompt: "How long do you wash your hands?",
        options: ["Until they feel clean", "Twenty seconds", "As long as there is soap"],
        answer: "Twenty seconds",
      },
    ],
    unreadBy: ["Hannah Lindqvist"],
  },
  {
    title: "The new menu, page by page",
    content: {
      fileExtension: "pdf",
      // A function, so that the document is made when the announcement is written and not when the
      // module loads. It has no size beside it; spreading the missing size further down adds no
      // columns.
      write: () =>
        writePdf([
          {
            title: "What is new",
            lines: ["Tuna crudo with sesame and lime", "Roasted carrots with the house dressing"],
          },
          { title: "What goes", lines: ["Crab cakes, from Monday on.", "Guests may ask. Offer the crudo."] },
          { title: "What to say", lines: ["The tuna is landed on the pier in the morning."] },
        ]),
    },
    unreadBy: ["Hannah Lindqvist"],
  },
  {
    title: "Sanitizer: compare with this strip",
    content: { fileExtension: "png", size: stripChartSize, write: readStripChart },
    unreadBy: ["Hannah Lindqvist"],
  },
];

/**
 * In seconds, the unit of createTime, to which multiples of it are added.
 */
const DAY = 24 * 3600;

export function writeAnnouncements(write: Writer, upload: Upload, locationId: string, times: Times): void {
  for (const { title, content, role, questions = [], unreadBy } of announcements) {
    const announcementId = idOf("announcement", title);
    // The first word keeps this id apart from the announcement's, although both come from the same
    // title.
    const fileId = idOf("announcement file", title);
    const file = { id: fileId, name: title, type: FILE_TYPES.INFORMATION };
    // A page is stored in the row itself, as html. Other content is made here by write() and
    // handed to upload together with the columns of its file.
    if (typeof content === "string")
      write(File, { ...file, companyId, fileExtension: "html", html: content, uploaded: 1, ...times });
    else upload({ ...file, ...content.size, fileExtension: content.fileExtension }, content.write());
    // With a role, shareAll is 0 and the group row below says who it is for. It runs from two days
    // before createTime to 365 days after it.
    write(Announcement, {
      id: announcementId,
      title,
      fileId,
      locationId,
      displayImmediately: 1,
      shareAll: role ? 0 : 1,
      startDate: times.createTime - 2 * DAY,
      expirationDate: times.createTime + 365 * DAY,
      ...times,
    });
    if (role) write(AnnouncementHasGroup, { announcementId, groupId: roleIdOf(role) });
    questions.forEach(({ prompt, options, answer }, sortOrder) => {
      // The position is part of the id, so two questions of one announcement may have the same
      // prompt.
      const questionId = idOf("announcement question", title, sortOrder);
      // Built on the question's id, so the same label under two questions gives two options.
      const optionIdOf = (labelText: string) => idOf("announcement option", questionId, labelText);
      const correctOptionId = optionIdOf(answer);
      write(AnnouncementQuestion, {
        id: questionId,
        announcementId,
        prompt,
        sortOrder,
        correctOptionId,
        ...times,
      });
      // Each option repeats the id of the correct one. For the option that is the answer, id and
      // correctOptionId are equal.
      for (const labelText of options)
        write(AnnouncementOption, {
          id: optionIdOf(labelText),
          announcementId,
          questionId,
          labelText,
          correctOptionId,
          ...times,
        });
    });
    // The position counts all people, also those skipped here, so a change to unreadBy doesn't
    // move the times of the others. Position 3 finishes 3 * 1800 seconds, an hour and a half,
    // after the moment one day before createTime. As 3 % 4 is 3, it also has one failed attempt if
    // there are questions.
    for (const [at, { name, roles }] of people.entries())
      if (!unreadBy.includes(name) && (!role || roles.includes(role)))
        write(AnnouncementConfirmation, {
          id: idOf("announcement confirmation", title, name),
          announcementId,
          personId: personIdOf(name),
          locationId,
          failedAttempts: questions.length > 0 && at % 4 === 3 ? 1 : 0,
          completionTime: times.createTime - DAY + at * 1800,
          ...times,
        });
  }
}
