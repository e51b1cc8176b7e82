/*
 * Shows the poster in three settings, a login prompt, a milestone with sharing and a dedication
 * over a video, followed by the share list on its own. The milestone disables the button and
 * passes a share callback, where the other two pass a button title and a press handler. No video
 * plays here: the coloured view around the last poster supplies what lies behind it.
 */
import { SocialShareList } from '@kovani/app/ui-components/controls/SocialShareList';
import { Poster } from '@kovani/app/ui-components/images/Poster';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';

/**
 * Shared by all the callbacks, so pressing or sharing leaves the page as it is.
 */
const nothing = () => {};

export function Examples() {
  return (
    <>
      <Example title="Login prompt">
        <Poster
          picture="emptyLibrary"
          imageWidth={150}
          title="Sign up or Login to save and download"
          description="To save courses you’ve watched, to download classes and to have them on every phone that you use, log in or create a new account. It takes a minute, and everything that you did as a guest stays."
          buttonTitle="Login / Signup"
          onButtonPress={nothing}
        />
      </Example>
      <Example title="Milestone">
        <Poster
          picture="celebration"
          title="Scholar hat unlocked!"
          description="You have watched 1,000 minutes"
          disableButton
          socialShare
          shareFunc={nothing}
        />
      </Example>
      <Example title="Over a video">
        <KvView style={{ backgroundColor: '#1B4F9C', paddingBottom: 16 }}>
          <Poster
            videoInBack
            dedicate
            title="Dedicated to Meera Krishnamurthy"
            description="She'll see it in her profile"
            buttonTitle="Done"
            onButtonPress={nothing}
          />
        </KvView>
      </Example>
      <Example title="SocialShareList">
        <SocialShareList shareFunc={nothing} />
      </Example>
    </>
  );
}
