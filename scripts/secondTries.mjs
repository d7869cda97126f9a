/** Has the runner name the journeys that failed once and passed when they were tried again. */
export default class SecondTries {
  onBegin(_, journeys) {
    this.journeys = journeys;
  }

  onEnd() {
    for (const journey of this.journeys.allTests().filter(each => each.outcome() === 'flaky')) {
      const [, , file, ...title] = journey.titlePath();
      console.log(`Passed at the second try: ${file} › ${title.join(' › ')}`);
    }
  }
}
