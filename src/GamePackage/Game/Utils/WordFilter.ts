/** Forbidden words become stars, longer words first. */
export class WordFilter {
  /**
   * Position of each word in the order of replacement: 0 goes first.
   */
  private readonly ranks = new Map<string, number>();
  /**
   * Lengths of the words by their first character, so that mask tries only slices that could
   * match.
   */
  private readonly lengths = new Map<string, Set<number>>();

  constructor(words: string[]) {
    for (const word of words.toSorted((a, b) => b.length - a.length)) {
      if (word === "" || this.ranks.has(word)) continue;
      this.ranks.set(word, this.ranks.size);
      const lengths = this.lengths.get(word[0]);
      if (lengths) lengths.add(word.length);
      else this.lengths.set(word[0], new Set([word.length]));
    }
  }

  mask(text: string) {
    const found: { rank: number; word: string; at: number }[] = [];
    for (let at = 0; at < text.length; at++) {
      for (const length of this.lengths.get(text[at]) ?? []) {
        // Near the end a slice can come out shorter and find a shorter word twice. The second find
        // then meets stars and is skipped.
        const word = text.slice(at, at + length);
        const rank = this.ranks.get(word);
        if (rank !== undefined) found.push({ rank, word, at });
      }
    }
    let masked = text;
    // Finds of the same word stay in text order: "aa" in "aaa" is masked at 0, then no longer
    // matches at 1.
    for (const { word, at } of found.sort((a, b) => a.rank - b.rank)) {
      if (!masked.startsWith(word, at)) continue; // Overlaps a word that was already replaced.
      // As many stars as letters keep the positions of the other finds valid.
      masked = masked.slice(0, at) + "*".repeat(word.length) + masked.slice(at + word.length);
    }
    return masked;
  }
}
