export default {
  ChapterActivityView: { player: "everything" },
} satisfies Examples;
