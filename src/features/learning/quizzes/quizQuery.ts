import { learning } from '@/client/endpoints/learning';

/** A quiz, with its questions as the items of a list. */
export const quizQuery = (id: string) => ({
  queryKey: ['learning', 'quiz', id],
  queryFn: async () => {
    const quiz = await learning.quiz(id);
    return { ...quiz, items: quiz.questions };
  },
});
