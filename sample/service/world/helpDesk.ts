/*
 * Holds the help content and the support chat page of the sample service. Articles are written as
 * HTML in nested lists, one list per category, and are flattened once, when the module loads, into
 * records that carry their category object. The chat page is self-contained: a click on a link
 * posts its address to the parent frame instead of navigating, and a typed message is only added
 * to the page. Worlds whose chat was read are held weakly, so being marked doesn't keep a world in
 * memory.
 */
import build from '../../../settings.json';
import type { World } from '.';

/**
 * The order matters, because articles are matched to categories by position and not by id. Moving
 * or inserting an entry without the same change in ARTICLES files articles under the wrong
 * category, and also changes which ones are featured, as only the first four positions can be.
 */
export const HELP_CATEGORIES = [
  { id: 81000187577, name: 'Payments' },
  { id: 81000187579, name: 'My courses' },
  { id: 81000187743, name: 'Test series' },
  { id: 81000193354, name: 'Technical issues' },
  { id: 81000193487, name: 'Guide to Kovani' },
  { id: 81000200001, name: 'Scholarships and offers' },
];

/**
 * Puts both values into the markup unescaped, so they must already be valid HTML. The paths used
 * below start with a slash and name no host, so a browser resolves them against the page that
 * shows the article.
 */
const link = (path: string, text: string) => `<a href="${path}">${text}</a>`;
/**
 * Items may contain markup of their own, as the bold transaction number does. Joining with nothing
 * is needed because an array placed in a template string would get commas between its items. Like
 * link, it must be defined above ARTICLES, which calls it while the module loads.
 */
const steps = (...items: string[]) => `<ol>${items.map((item) => `<li>${item}</li>`).join('')}</ol>`;

/** By category; the last category has none. */
const ARTICLES: readonly (readonly (readonly [title: string, body: string])[])[] = [
  [
    [
      'Money left my account, but my plan is not active',
      `<p>Banks sometimes confirm a payment late. Most plans start within 30 minutes.</p>${steps('Close the app and open it again.', 'Look for our confirmation by text message.', 'If nothing has come after two hours, chat with us and keep the <b>transaction number</b> at hand.')}<p>A payment that fails is returned within 7 working days, as our ${link('/policies/refunds.pdf', 'refund policy')} and our ${link('/terms', 'terms')} describe.</p>`,
    ],
    [
      'Can I pay in parts?',
      '<p>Plans of six months and more can be paid in parts. Choose <b>Pay in parts</b> at the checkout. Your plan starts with the first part.</p>',
    ],
    [
      'Where is my invoice?',
      '<p>We send it by e-mail on the day of the purchase. If you can’t find it, look in your spam folder.</p>',
    ],
  ],
  [
    [
      'I missed a live class. Can I still watch it?',
      `<p>Yes. The recording is ready about two hours after the class, on the course’s page. Your ${link('/enrolled_courses', 'enrolled courses')} list all of them.</p>`,
    ],
    [
      'How do I download the slides of a class?',
      steps(
        'Open the course.',
        'Tap the three dots beside the class.',
        'Choose the PDF with or without the educator’s notes.',
      ),
    ],
    [
      'क्या मैं हिंदी और अंग्रेज़ी दोनों माध्यम के कोर्स एक साथ ले सकता हूँ?',
      '<p>हाँ। आपकी सदस्यता में आपके लक्ष्य के सभी कोर्स शामिल हैं, चाहे वे किसी भी भाषा में हों।</p>',
    ],
  ],
  [
    [
      'The app closed during my test. Are my answers lost?',
      '<p>No. Every answer is saved as you give it. Open the test again before its time is up and go on where you were.</p>',
    ],
    [
      'Why is my rank different from the one I saw yesterday?',
      '<p>Ranks are provisional until the test’s live window closes.</p>',
    ],
  ],
  [
    [
      'The video keeps stopping',
      `<p>A live class needs about 500 kbit/s.</p>${steps('Choose a lower quality in the player’s settings.', 'Switch between Wi-Fi and mobile data.', 'Download the recording later and watch it offline.')}`,
    ],
    [
      'I don’t get the code by text message',
      '<p>Wait a minute, then choose <b>Call</b>: we will read the code to you.</p>',
    ],
  ],
  [
    [
      'What are credits, and how do I use them?',
      '<p>You earn credits by learning every day. At the checkout they pay for up to 10% of a plan.</p>',
    ],
  ],
];

/**
 * Ids are derived from position: the third article of the second category has index 1 and rank 2,
 * which gives 81000400100 + 100 + 2 = 81000400202. Inserting an article therefore shifts the ids
 * of those after it in its category, and ids stay apart only up to 100 articles per category. The
 * article on credits is found by that lowercase word in its title, so a second title with the word
 * would get the same id. The first article of each of the first four categories is featured. A
 * category without a list yields no articles.
 */
export const helpArticles = HELP_CATEGORIES.flatMap((category, index) =>
  (ARTICLES[index] ?? []).map(([title, description], rank) => ({
    // The app links to the article on credits by its id.
    id: title.includes('credits') ? Number(build.creditsArticleId) : 81000400100 + index * 100 + rank,
    title,
    description,
    category,
    isFeatured: rank === 0 && index < 4,
  })),
);

/**
 * Plain text, unlike the article bodies, in English and Hindi and of very different lengths. The
 * subjects carry no id or category.
 */
export const TICKET_SUBJECTS = [
  'Recording of Cell Division - Part 4 has no sound after the first twenty minutes',
  'Invoice with my father’s name',
  'मॉक टेस्ट का परिणाम नहीं दिख रहा',
  'Change of mobile number',
  'Wrong answer key in question 37',
  'I can’t find the slides of Saturday’s class',
  'Reminders come an hour too late',
  'कक्षा की भाषा कैसे बदलें?',
  'My streak was lost although I watched a class',
  'Download stops at 35 per cent',
  'Second payment of my plan',
  'Question on the refund of my free trial',
  'The chat was switched off in the whole class',
  'Code from my friend isn’t accepted',
  'वीडियो धुंधला दिखता है',
  'Can I move my plan to another goal?',
  'The app asks for my number again and again',
  'Marks for a question that was cancelled',
  'Certificate for the Olympiad',
  'My notes from the tablet aren’t on the phone',
  'Two accounts with the same e-mail address',
  'पढ़ाई का समय गलत दिख रहा है',
  'First class of the course: where do I join?',
];

/** The stand-in chat knows no learners, so opening it marks everybody's messages as read. */
export const worldsWithChatRead = new WeakSet<World>();

/** Stands in for the web site's support page, and reports its links to the page that frames it. */
export const supportChatPage = (webSite: string) => `<!doctype html>
<meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<style>
body { margin: 0; height: 100vh; display: flex; flex-direction: column; font: 15px/1.4 sans-serif; color: #3c4852; background: #f4f7f9; }
main { flex: 1; overflow: auto; padding: 16px; }
p { width: fit-content; max-width: 78%; margin: 0 0 10px; padding: 10px 14px; border-radius: 14px; background: #fff; }
.own { margin-left: auto; color: #fff; background: #087f5b; }
input { margin: 12px; padding: 12px 16px; border: 1px solid #d3dee6; border-radius: 22px; font: inherit; }
</style>
<main>
<p>Hello! This is Meera from Kovani support.</p>
<p>Here is <a href="${webSite}/payments/fetch/object?id=4711">your invoice</a>. Our <a href="${webSite}/privacy/">privacy policy</a> says how we keep this chat.</p>
</main>
<input placeholder="Write a message">
<script>
addEventListener('click', (event) => {
  if (!event.target.href) return;
  event.preventDefault();
  parent.postMessage({ link: event.target.href }, '*');
});
addEventListener('keydown', ({ key, target }) => {
  if (key !== 'Enter' || !target.value) return;
  document.querySelector('main').append(Object.assign(document.createElement('p'), { className: 'own', textContent: target.value }));
  target.value = '';
});
</script>`;
